import { TestBed } from '@angular/core/testing';

import { userPath } from '../../../records/user';
import { SignInService } from '../../services/firebase/sign-in.service';
import { showPage } from '../../testing';
import { UserProfileVerifyPageModule } from './user-profile-verify.module';
import { UserProfileVerifyPage } from './user-profile-verify.page';

test('an address that is verified already is noted, and the profile opens', async () => {
  const { database, said, went } = await showPage(UserProfileVerifyPageModule, UserProfileVerifyPage);
  expect(database.read(userPath('anna'))).toMatchObject({ validatedEmail: true });
  expect([...said, ...went]).toEqual(['Your email address has been verified', '/profile']);
});

test('"Verify" stays until a mail has left, "Done" until the link in it was followed', async () => {
  const { page, text, said } = await showPage(UserProfileVerifyPageModule, UserProfileVerifyPage, {}, {}, { user: null });
  expect(text()).not.toContain('Email');
  const signIn = TestBed.inject(SignInService);
  const verified = vi.spyOn(signIn, 'emailVerified').mockResolvedValue(false);
  vi.spyOn(signIn, 'sendVerification').mockRejectedValueOnce(new Error('Too many mails.'));
  page.user = { uid: 'anna', email: 'anna@quellon.test' };
  await page.verify();
  expect([page.sent, said.at(-1)]).toEqual([false, 'Error: Too many mails.']);
  await page.verify();
  await page.done();
  expect([page.sent, page.verified]).toEqual([true, false]);
  verified.mockResolvedValue(true);
  await page.done();
  expect(page.verified).toBe(true);
});
