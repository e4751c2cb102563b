import { GenerateIdService } from './generateId.service';

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('ids start with their time and keep their order within a millisecond', () => {
  vi.useFakeTimers({ now: Date.UTC(2020, 0, 1) });
  vi.spyOn(Math, 'random').mockReturnValue(0.999); // every digit is the last one
  const ids = new GenerateIdService();
  expect(ids.generatePushID()).toBe('-LxTOiV-zzzzzzzzzzzz');
  expect(ids.generatePushID()).toBe('-LxTOiV-------------');
  expect(ids.generatePushID()).toBe('-LxTOiV------------0');
  vi.advanceTimersByTime(1);
  expect(ids.generatePushID()).toBe('-LxTOiV0zzzzzzzzzzzz');
});
