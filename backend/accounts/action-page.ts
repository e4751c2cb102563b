import { createHash } from 'node:crypto';
import type { Handler } from '../http';

/**
 * The page behind the links of our mails. The app has none for them: people follow the link, then sign in.
 * It works by script, so that programs which look through mails and open every link use none of them up.
 */
const SCRIPT = `
const query = new URLSearchParams(location.search);
const oobCode = query.get('oobCode');
const form = document.querySelector('form');
const show = (title, text) => {
  document.title = document.querySelector('h1').textContent = title;
  document.querySelector('p').textContent = text;
};
const call = async (name, body) => {
  const answer = await fetch('/identitytoolkit.googleapis.com/v1/accounts:' + name, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ oobCode, ...body }),
  }).then((response) => response.json(), () => ({ error: { message: 'NO_ANSWER' } }));
  if (answer.error) throw answer.error.message;
  return answer;
};
const fail = (reason) => {
  form.hidden = true;
  if (reason === 'NO_ANSWER') show('No connection', 'Please check your connection and open the link again.');
  else if (reason === 'EMAIL_EXISTS') show('Address in use', 'Another account already has this email address.');
  else show('This link no longer works', 'It has expired or was already used. Please ask for a new mail in the app.');
};
const run = async () => {
  if (query.get('mode') === 'resetPassword') {
    const { email } = await call('resetPassword');
    show('Choose a new password', 'For ' + email);
    form.elements.email.value = email;
    form.hidden = false;
    form.elements.password.focus();
  } else {
    const { email } = await call('update');
    show('Thank you', email + ' is confirmed. You can return to the app.');
  }
};
form.addEventListener('submit', async (event) => {
  event.preventDefault();
  const button = form.querySelector('button');
  button.disabled = true;
  try {
    await call('resetPassword', { newPassword: form.elements.password.value });
    form.hidden = true;
    show('Password changed', 'You can now sign in with your new password.');
  } catch (reason) {
    const text = String(reason).split(' : ')[1];
    if (text || reason === 'NO_ANSWER') form.querySelector('output').textContent = text || 'No connection. Please try again.';
    else fail(reason);
  }
  button.disabled = false;
});
try {
  const next = new URL(query.get('continueUrl') || '/', location.origin);
  if (next.origin === location.origin) document.querySelector('a').href = next.href;
} catch {}
run().catch(fail);
`;

const PAGE = `<!doctype html>
<html lang="en">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>Your account</title>
<style>
:root { color-scheme: light dark; font: 16px/1.5 system-ui, sans-serif; }
body { margin: 0; min-height: 100dvh; display: grid; place-items: center; background: light-dark(#f3f4f6, #17181b); color: light-dark(#24262b, #ececef); }
main { box-sizing: border-box; width: min(100% - 24px, 400px); margin: 24px 0; padding: 24px; border-radius: 14px; background: light-dark(#fff, #24262b); box-shadow: 0 1px 3px rgb(0 0 0 / 15%); }
h1 { margin: 0 0 8px; font-size: 24px; line-height: 1.3; }
p { margin: 0 0 24px; overflow-wrap: anywhere; }
label { display: block; margin-bottom: 4px; font-size: 13px; }
input, button, a { box-sizing: border-box; width: 100%; height: 48px; border-radius: 10px; font: inherit; }
input { padding: 0 12px; border: 1px solid light-dark(#9a9ea7, #6d7179); background: transparent; color: inherit; }
output { display: block; min-height: 24px; margin: 4px 0 8px; font-size: 14px; color: light-dark(#b3261e, #ff9d94); }
button { border: 0; background: #2457c5; color: #fff; font-weight: 600; cursor: pointer; }
button:disabled { opacity: .6; }
a { display: grid; place-items: center; margin-top: 8px; color: light-dark(#2457c5, #9dbcff); text-decoration: none; }
:focus-visible { outline: 3px solid #7ea4f5; outline-offset: 2px; }
</style>
</head>
<body>
<main>
<h1 aria-live="polite">One moment</h1>
<p aria-live="polite"></p>
<form hidden>
<input name="email" type="email" autocomplete="username" hidden>
<label for="password">New password (at least 6 characters)</label>
<input id="password" name="password" type="password" autocomplete="new-password" minlength="6" required>
<output></output>
<button>Save</button>
</form>
<a href="/">Back to the app</a>
</main>
<script>${SCRIPT}</script>
</body>
</html>`;

const HEADERS = {
  'Content-Type': 'text/html; charset=utf-8',
  'Content-Security-Policy':
    `default-src 'none'; connect-src 'self'; style-src 'unsafe-inline'; ` +
    `script-src 'sha256-${createHash('sha256').update(SCRIPT).digest('base64')}'; base-uri 'none'; form-action 'none'; frame-ancestors 'none'`,
  // the address holds the code
  'Referrer-Policy': 'no-referrer',
  'Cache-Control': 'no-store',
};

export const answerAction: Handler = (_request, response) => {
  response.writeHead(200, HEADERS).end(PAGE);
};
