import { CUSTOM_PAGE, type CustomPage } from '../../src/records/custom-page';
import { newPageScript } from '../../src/records/markdown-item';
import { FRAGMENTS } from '../../src/rules/fragments';
import { add, type Seed } from './seed';
import { STUDIO } from './studio';

/** A button in a page's own markup that leads to a page of the app. */
const button = (title: string, route: string, attributes = ''): string =>
  `<ion-button ${attributes} onclick="document.dispatchEvent(new CustomEvent('routeTo', { detail: '${route}' }))">${title}</ion-button>`;

const CLASSES = [
  { picture: 'strength', name: 'Strength', text: 'Barbells, kettlebells and a coach who sees every lift. For first timers too.' },
  { picture: 'yoga', name: 'Yoga', text: 'Slow mornings, strong evenings. Mats, blocks and tea are here.' },
  { picture: 'core', name: 'Core and mobility', text: 'Forty-five minutes for backs, hips and everybody who sits all day.' },
] as const;

const STUDIOS = [
  { name: 'Brunswick', street: '418 Sydney Road', hours: ['Monday to Friday 6 am to 9 pm', 'Weekends 8 am to 6 pm'] },
  { name: 'Richmond', street: '152 Swan Street', hours: ['Monday to Friday 7 am to 8 pm', 'Closed on weekends'] },
];

const welcome = (pictures: Record<keyof typeof STUDIO, string>): Partial<CustomPage> => ({
  title: 'welcome',
  html: `<div class="welcome">
<section class="hero">
  <div>
    <h1>Train where people know your name</h1>
    <p>Small classes, coaches who watch your form, and two studios in Melbourne that open before work and close after it. Your first visit is free.</p>
    <div class="buttons">${button('Book a class', '/bookables', 'class="main"')}${button('Visit the shop', '/collections', 'fill="outline"')}</div>
  </div>
  <img src="${pictures.room}" alt="Two people training in front of high windows">
</section>
<section>
  <h2>Three ways to get stronger</h2>
  <div class="grid">${CLASSES.map(
    ({ picture, name, text }) =>
      `<article><img src="${pictures[picture]}" alt=""><div><h3>${name}</h3><p>${text}</p>${button('See when we are open', '/hours', 'fill="clear"')}</div></article>`,
  ).join('')}</div>
</section>
<section class="pass">
  <div><h2>Five classes, $95</h2><p>Any class in both studios within three months. No contract, no joining fee.</p></div>
  ${button('Get the pass', '/products/pass', 'class="main"')}
</section>
<section>
  <h2>Two studios, one membership</h2>
  <div class="grid">${STUDIOS.map(
    ({ name, street, hours }) =>
      `<article><div><h3>${name}</h3><p><b>${street}</b><br>${hours.join('<br>')}</p>${button('Show the way', '/location', 'fill="clear"')}</div></article>`,
  ).join('')}
  <article><div><h3>Come and see</h3><p>Be there ten minutes early. We show you around, find a mat that fits and answer every question.</p>${button('Find a time', '/bookables', 'fill="clear"')}</div></article></div>
</section>
</div>`,
  styles: `
.welcome { container-type: inline-size; --dark: color-mix(in srgb, var(--accent) 82%, #000); font-size: 16px; line-height: 1.55; color: #24262b; }
.welcome section { box-sizing: border-box; max-width: 1140px; margin: 0 auto; padding: 40px max(20px, var(--side)) 8px; }
.welcome h1, .welcome h2, .welcome h3, .welcome p { margin: 0; }
.welcome h1 { font-size: clamp(34px, 5cqi, 56px); line-height: 1.12; font-weight: 600; text-wrap: balance; }
.welcome h2 { font-size: clamp(24px, 3cqi, 32px); line-height: 1.25; font-weight: 600; text-wrap: balance; }
.welcome h3 { font-size: 20px; font-weight: 600; }
.welcome img { display: block; width: 100%; aspect-ratio: 4 / 3; }
.welcome ion-button { min-height: 44px; margin: 0; font-size: 16px; }
.welcome ion-button.main { --background: #f2c461; --background-hover: #f7d385; --background-activated: #e2b24c; --color: #23201a; --border-radius: 12px; --padding-start: 22px; --padding-end: 22px; min-height: 50px; }
.welcome section.hero { max-width: none; display: grid; gap: 28px; align-items: center; padding: 36px 20px 0; background: var(--ion-color-primary); color: var(--ion-color-primary-contrast); }
.welcome .hero p { margin: 16px 0 24px; font-size: 18px; max-width: 48ch; }
.welcome .hero img { aspect-ratio: 9 / 7; border-radius: 20px 20px 0 0; }
.welcome .buttons { display: flex; flex-wrap: wrap; gap: 12px; }
.welcome .hero ion-button[fill=outline] { --color: var(--ion-color-primary-contrast); --border-color: currentColor; --border-radius: 12px; min-height: 50px; }
.welcome .grid { display: grid; gap: 16px; grid-template-columns: repeat(auto-fit, minmax(min(100%, 210px), 1fr)); margin-top: 20px; }
.welcome article { display: flex; flex-direction: column; overflow: hidden; border-radius: 16px; background: #f6f4ef; }
.welcome article > div { display: flex; flex: 1; flex-direction: column; align-items: flex-start; gap: 8px; padding: 20px; }
.welcome article p { flex: 1; }
.welcome article ion-button { --padding-start: 0; --padding-end: 0; }
.welcome section.pass { display: flex; flex-wrap: wrap; align-items: center; justify-content: space-between; gap: 20px; width: calc(100% - 40px); max-width: 1100px; margin-top: 40px; padding: 28px; border-radius: 20px; background: var(--dark); color: #fff; }
.welcome section:last-child { padding-bottom: 56px; }
@container (min-width: 700px) {
  .welcome section.hero { grid-template-columns: 1.15fr 1fr; gap: 40px; padding: 48px max(var(--side), calc((100cqi - 1100px) / 2)) 0; }
  .welcome .hero > div { padding-bottom: 48px; }
  .welcome .hero img { align-self: end; }
}`,
});

/** The weight that somebody could lift once, and what to train with, from a set they have done. */
const CALCULATOR = `
{
  const sheet = document.querySelector('.strength');
  const [weight, times] = sheet.querySelectorAll('input');
  const show = () => {
    const most = weight.value * (1 + times.value / 30);
    const rows = [['Strength, 5 times', 0.85], ['Muscle, 10 times', 0.72], ['Endurance, 15 times', 0.62]];
    const kilos = (share) => Math.round((most * share) / 2.5) * 2.5 + ' kg';
    sheet.querySelector('output').textContent = kilos(1);
    sheet.querySelector('tbody').innerHTML = rows.map(([name, share]) => '<tr><td>' + name + '</td><td>' + kilos(share) + '</td></tr>').join('');
  };
  sheet.addEventListener('input', show);
  show();
}
`;

const PAPER = `
.paper { box-sizing: border-box; max-width: 640px; margin: 0 auto; padding: 20px 20px 48px; font-size: 16px; line-height: 1.55; }
.paper h2 { margin: 8px 0 12px; font-size: 24px; font-weight: 600; }
.paper li { margin-bottom: 10px; }`;

/** The pages that stand on their own: the business's front door, a small tool with a script, and plain text. */
export const seedPages: Seed = async ({ own }, files) => {
  const names = Object.keys(STUDIO) as (keyof typeof STUDIO)[];
  const addresses = await Promise.all(
    names.map(async (name) => [name, await files.put(`media/studio-${name}`, STUDIO[name], 'image/svg+xml')]),
  );
  await add(own, CUSTOM_PAGE, {
    welcome: welcome(Object.fromEntries(addresses)),
    strength: {
      title: 'strength calculator',
      heading: 'Strength Calculator',
      headingIcon: 'calculator',
      html: `<div class="paper strength">
<h2>What can you lift?</h2>
<p>Take the last set that was hard, with clean form until the end.</p>
<label>Weight in kg <input type="number" value="60" min="1" max="500"></label>
<label>Times lifted <input type="number" value="8" min="1" max="20"></label>
<p class="most">Your best single lift is about <output></output></p>
<table><tbody></tbody></table>
${FRAGMENTS.button({ title: 'Find a studio', route: '/location', icon: 'pin' })}
</div>`,
      styles: `${PAPER}
.strength label { display: flex; align-items: center; justify-content: space-between; margin: 12px 0; }
.strength input { width: 110px; padding: 12px; border: 1px solid #cfd2d8; border-radius: 10px; font-size: 18px; text-align: end; }
.strength .most { display: flex; align-items: baseline; justify-content: space-between; gap: 16px; margin: 24px 0 12px; padding: 18px 20px; border-radius: 14px; background: var(--ion-color-primary); color: var(--ion-color-primary-contrast); }
.strength output { flex: none; font-size: 22px; }
.strength table { width: 100%; margin-bottom: 24px; border-collapse: collapse; }
.strength td { padding: 12px 0; border-bottom: 1px solid #e3e4e8; }
.strength td:last-child { text-align: end; }`,
      scripts: [{ ...newPageScript(), inline: CALCULATOR }],
    },
    rules: {
      title: 'house rules',
      heading: 'House Rules',
      headingIcon: 'list-box',
      html: '<div class="paper">\n\n',
      styles: PAPER,
      markdown: `

## So that everybody likes to come back

1. Bring a towel and clean shoes.
2. Wipe the equipment after you have used it.
3. Put weights back where you found them.
4. Cancel a class four hours ahead, so that somebody else can take your place.

</div>`,
    },
  });
};
