/*
 * Fills in the class form one step at a time and checks that it can't be added until the last step
 * is done. Then it looks at what is handed over on closing, and clears the time again.
 */
import { showPage } from '../../testing';
import { WizardInspectorHelperComponent } from './wizard-inspector-helper.component';
import { WizardInspectorHelperModule } from './wizard-inspector-helper.module';

test('a class needs a name, a time and a day', async () => {
  const { page } = await showPage(WizardInspectorHelperModule, WizardInspectorHelperComponent);
  const rule = page.subjectBookableWeeklyRecurranceConfig;
  const close = vi.spyOn(page.result, 'close').mockResolvedValue();
  const steps = [
    () => (rule.name = 'Boxing'),
    () => (page.hour = page.hourSelections[0]),
    () => (page.minute = '00'),
    () => (rule.days[1].selected = true),
  ];
  // Each round checks before its step, so each of the four is shown to be needed.
  for (const step of steps) {
    expect(page.disableClass()).toBe(true);
    step();
  }
  expect(page.disableClass()).toBe(false);
  page.addClass();
  // Hour 5 and minute '00' become '5:0', without leading zeros.
  expect(close).toHaveBeenCalledWith('add', expect.objectContaining({ name: 'Boxing', startTime: '5:0', price: 10, rewardEarner: false }));
  page.clearTime();
  expect(page.disableClass()).toBe(true);
});
