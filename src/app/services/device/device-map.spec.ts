import { DeviceMap } from './device-map';

test('two windows of the app keep their entries side by side, and bring back none that the other has deleted', () => {
  new DeviceMap('answers').set('sent', 'old');
  const [one, other] = [new DeviceMap('answers'), new DeviceMap('answers')];
  one.set('health', 'knee');
  one.delete('sent');
  other.set('broken', 'rower');
  expect(new DeviceMap('answers').all()).toEqual([
    ['health', 'knee'],
    ['broken', 'rower'],
  ]);
});
