import { newPlan, SUBSCRIBABLE } from '../../../records/subscribable';
import { USER_GROUP } from '../../../records/user-group';
import { settled, showPage } from '../../testing';
import { SubscribablesManagerPageModule } from './subscribables-manager.module';
import { SubscribablesManagerPage } from './subscribables-manager.page';

test('staff see what each membership costs and who may have it, and go on to who has it', async () => {
  const stored = {
    [`${USER_GROUP.path}/students`]: { name: 'students' },
    [`${USER_GROUP.path}/guests`]: { name: 'guests' },
    [`${SUBSCRIBABLE.path}/gold`]: {
      title: 'gold',
      index: 0,
      restrictedGroups: ['guests'],
      plans: [
        newPlan({ price: 89, interval: 'month' }),
        newPlan({ price: 59, interval: 'month', requiredGroups: ['students'] }),
        newPlan({ price: 1, interval: 'day', archived: true }),
      ],
    },
    [`${SUBSCRIBABLE.path}/old`]: { title: 'old', index: 1, amount: 14.5, interval: 'week', archived: true },
  };
  const { element, went } = await showPage(SubscribablesManagerPageModule, SubscribablesManagerPage, {}, stored, { roles: ['staff'] });
  const lines = [...element.querySelectorAll('ion-item h2, ion-item p')].map(({ textContent }) => textContent?.trim());
  expect(lines).toEqual(['gold', '$89/month, $59/month (Students) - (not Guests)', 'old', '$14.5/week']);
  expect(element.querySelector('s')?.textContent).toBe('old');
  element.querySelector<HTMLElement>('[icon=people]')!.click();
  await settled();
  expect(went).toEqual(['/usergroups/manager/members/gold']);
});
