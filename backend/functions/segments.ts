import { engagedWith, inactiveFor, inGroup, withCart, withRewards } from '../segments';
import { id, number, type Answers } from './route';

export const segmentCalls: Answers<
  'getUsersByGroup' | 'getUsersLastActiveBefore' | 'getUsersEngagement' | 'getUsersRewards' | 'getUsersCart'
> = {
  getUsersByGroup: ({ body }, context) => inGroup(context, id(body, 'gid')),

  getUsersLastActiveBefore: ({ body }, context) => inactiveFor(context, number(body, 'days')),

  getUsersEngagement({ body }, context) {
    const after = typeof body['date'] === 'string' ? new Date(body['date']) : null;
    return engagedWith(context, id(body, 'id'), number(body, 'time'), after);
  },

  getUsersRewards: ({ body }, context) => withRewards(context, id(body, 'id'), number(body, 'lowerLimit'), number(body, 'upperLimit')),

  getUsersCart: (_, context) => withCart(context),
};
