import { Observable, of, throwError } from 'rxjs';

import { REWARD_PROGRAM, rewardCountsPath } from '../../../records/reward-program';
import { CameraRefused, Scanner } from '../../services/device/scanner.service';
import { showPage } from '../../testing';
import { RewardScanQrPageModule } from './reward-scan-qr.module';
import { RewardScanQrPage } from './reward-scan-qr.page';

const program = (id: string, password: string, more = {}) => ({
  [`${REWARD_PROGRAM.path}/${id}`]: { ...REWARD_PROGRAM.blank(), name: id, password, showQr: true, ...more },
});
const stored = {
  ...program('card', 'Stamp'),
  ...program('club', 'Stamp', { qrAddStamps: 5, leaderboard: true }),
  [rewardCountsPath('anna')]: { card: 9 },
};

async function scan(read: () => ReturnType<Scanner['read']>) {
  const providers = [{ provide: Scanner, useValue: { read } }];
  const shown = await showPage(RewardScanQrPageModule, RewardScanQrPage, { reward: 'any' }, stored, { providers });
  const counts = () => shown.database.read(rewardCountsPath('anna'));
  return { ...shown, counts };
}

test.each<[string, () => ReturnType<Scanner['read']>, object, string[], string[]]>([
  [
    'stamps every programme of the code, once a visit',
    () => of('Stamp', 'Stamp'),
    { card: 10, club: 5 },
    ['Stamp Added: A reward stamp was added to card.', 'Stamp Added: A reward stamp was added to club.'],
    ['/rewards'],
  ],
  [
    'stamps nothing for another code',
    () => of('stamp'),
    { card: 9 },
    ['Scan Incomplete: The code you scanned was incorrect. No stamp can be added. Please try again.'],
    ['/rewards'],
  ],
  [
    'waits on the page without a camera that may be used',
    () => throwError(() => new CameraRefused()),
    { card: 9 },
    [
      'Premission Error: Permission was denied. To scan barcodes and collect reward stamps please allow permission in your phones settings.',
    ],
    [],
  ],
])('a scan %s', async (_what, read, held, texts, addresses) => {
  const { counts, said, went } = await scan(read);
  expect(counts()).toMatchObject(held);
  expect([said, went]).toEqual([texts, addresses]);
});

test('a mistyped code can be mended; the camera is free once the page is left', async () => {
  const free = vi.fn();
  const { page, element, counts, said, went } = await scan(() => new Observable(() => free));
  page.typed = 'Stamb';
  await page.enter();
  expect([said.length, went]).toEqual([1, []]);
  page.typed = ' Stamp ';
  await Promise.all([page.enter(), page.enter()]);
  expect([counts(), went]).toMatchObject([{ card: 10 }, ['/rewards']]);
  expect(free).not.toHaveBeenCalled();
  element.dispatchEvent(new CustomEvent('ionViewWillLeave'));
  expect(free).toHaveBeenCalled();
});
