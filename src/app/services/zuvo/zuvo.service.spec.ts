import { TestBed } from '@angular/core/testing';

import { ASSETS, type PlatformAsset } from '../../../records/platform-asset';
import { setScene } from '../../testing';
import { ZuvoService } from './zuvo.service';

test('every fifth tap on a name offers to publish what it names', async () => {
  const answers: Record<string, unknown> = { 'Add Asset': null };
  const { platform, said } = await setScene({}, { answers });
  await platform.replace(`${ASSETS}/mat`, { name: 'Our mat', description: 'Kept' });
  const zuvo = TestBed.inject(ZuvoService);
  const tap = async (times: number, id: string) => {
    for (let tap = 0; tap < times; tap++) await zuvo.uploadAsset('product', 'products', 'add', null, { title: id }, id);
  };
  await tap(4, 'mat');
  expect(said).toEqual([]);
  await tap(1, 'mat'); // cancelled
  await tap(4, 'mat');
  answers['Add Asset'] = { name: '', description: '' };
  await tap(1, 'bottle');
  await tap(5, 'mat');
  expect(said).toEqual([
    'Add Asset',
    'Add Asset',
    'Added new product asset to zuvo',
    'Add Asset',
    'Updated existing product asset to zuvo',
  ]);

  const assets = platform.readList<PlatformAsset>(ASSETS);
  expect(assets.find(({ id }) => id === 'mat')).toMatchObject({ name: 'Our mat', description: 'Kept', asset: { title: 'mat' } });
  expect(assets.find(({ id }) => id !== 'mat')).toMatchObject({ name: 'unnamed', description: null, assetId: 'bottle', method: 'add' });
});
