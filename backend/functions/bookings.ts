import { refreshClasses } from '../jobs/classes';
import { keepTime } from '../sales/places';
import { id, text, type Answers, type Call } from './route';

const part = (body: Call['body'], field: string) => id((body[field] ?? {}) as Call['body'], 'id');

export const bookingCalls: Answers<'checkBooking' | 'updateBookables'> = {
  async checkBooking({ uid, body }, context) {
    const choice = { uid, bookableId: part(body, 'bookable'), itemId: part(body, 'item'), time: new Date(text(body, 'time')) };
    const message = await keepTime({ ...choice, moved: body['moved'] }, context);
    return { allow: !message, message };
  },
  updateBookables: async (_, context) => ({ updated: await refreshClasses(context) }),
};
