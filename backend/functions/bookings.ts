import { refreshClasses } from '../jobs/classes';
import { keepTime } from '../sales/places';
import { isTeam } from '../segments';
import { id, text, type Answers, type Call } from './route';

const part = (body: Call['body'], field: string) => id((body[field] ?? {}) as Call['body'], 'id');

export const bookingCalls: Answers<'checkBooking' | 'updateBookables'> = {
  async checkBooking({ uid, body }, context) {
    const choice = { uid, bookableId: part(body, 'bookable'), itemId: part(body, 'item'), time: new Date(text(body, 'time')) };
    const moved = body['moved'] && isTeam(context.own, uid) ? id(body, 'moved') : undefined;
    const message = await keepTime({ ...choice, moved }, context);
    return { allow: !message, message };
  },
  updateBookables: async (_, context) => ({ updated: await refreshClasses(context) }),
};
