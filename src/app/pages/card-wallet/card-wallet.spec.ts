import { userPath } from '../../../records/user';
import { LOCAL_KEY, PUBLISHABLE_KEY, type CardSource } from '../../../records/payment';
import { AuthService } from '../../services/auth/auth.service';
import { settled, showPage, type Options, type Stored } from '../../testing';
import { CardManagerCordovaPageModule } from '../card-manager-cordova/card-manager-cordova.module';
import { CardManagerCordovaPage } from '../card-manager-cordova/card-manager-cordova.page';
import { CardManagerWebPageModule } from '../card-manager-web/card-manager-web.module';
import { CardManagerWebPage } from '../card-manager-web/card-manager-web.page';

const visa: CardSource = { id: 'card_1', object: 'card', brand: 'Visa', last4: '4242', exp_month: 4, exp_year: 2030 };
const master: CardSource = { id: 'src_2', object: 'source', card: { brand: 'Mastercard', last4: '4444', exp_month: 1, exp_year: 2031 } };
const inDays = (days: number) => new Date(Date.now() + days * 24 * 3600 * 1000);

/** The server's side: a customer with these cards, and a provider that answers typed cards. */
function server(cards: CardSource[], refusal?: string) {
  const customer = () => ({ id: 'cus_1', default_source: cards[0]?.id ?? null, sources: { data: [...cards] } });
  const attach = () => {
    if (refusal) throw new Error(refusal);
    cards.push(visa);
  };
  const remove = ({ sourceId }: { sourceId: string }) => {
    const place = cards.findIndex(({ id }) => id === sourceId);
    if (place < 0) throw new Error('There is no such card.');
    cards.splice(place, 1);
  };
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify({ id: 'typed' })));
  return { '/customer/': customer, '/createsource/': attach, '/sources': attach, '/source/remove': remove };
}

const known: Stored = { [PUBLISHABLE_KEY]: { publishableKey: LOCAL_KEY }, [userPath('anna')]: { stripeCustomerId: 'cus_1' } };
const web = (stored: Stored, cloud: Options['cloud']) =>
  showPage(CardManagerWebPageModule, CardManagerWebPage, {}, { ...known, ...stored }, { cloud });

afterEach(() => vi.unstubAllGlobals());

test.each<[string, Stored, string]>([
  ['nothing open', {}, ''],
  ['an unpaid order of 29 days ago', { 'orders/1': { paid: false, time: inDays(-29) } }, 'Orders (1)'],
  ['an unpaid order of 31 days ago', { 'orders/1': { paid: false, time: inDays(-31) } }, ''],
  ['a paid order', { 'orders/1': { paid: true, time: inDays(-1) } }, ''],
  ['an unpaid booking tomorrow', { 'bookings/1': { paid: false, status: 'confirmed', startTime: inDays(1) } }, 'Bookings (1)'],
  ['an unpaid booking 31 days ago', { 'bookings/1': { paid: false, status: 'confirmed', startTime: inDays(-31) } }, ''],
  ['a booking that is only asked for', { 'bookings/1': { paid: false, status: 'request', startTime: inDays(1) } }, ''],
  ['an old active subscription', { 'subscriptions/1': { status: 'active' } }, 'Subscriptions (1)'],
  ['a cancelled subscription', { 'subscriptions/1': { status: 'cancelled' } }, ''],
])('with %s the last card can go or has to stay', async (_, owed, reason) => {
  const below = Object.fromEntries(Object.entries(owed).map(([path, record]) => [`users/anna/${path}`, record]));
  const { page, text } = await web(below, server([visa, master]));
  page.cardmanage = 'delete';
  expect(text()).toContain('Visa 4242expiry: 4 2030');
  expect(text()).toContain('Mastercard 4444expiry: 1 2031');
  expect(page.keepsLastCard).toBe(false);

  await page.detachCard(master);
  expect(page.customerSources).toEqual([visa]);
  expect(page.keepsLastCard).toBe(reason !== '');
  page.showDisabledDeleteExplanation = true;
  if (reason) expect(text()).toContain(`You must maintain at least 1 card on your account while you have commitements.${reason}`);
  else expect(text()).not.toContain('Disabled');
});

test('a new customer gets his payment account first, and the wallet closes once the card is known', async () => {
  const cards: CardSource[] = [];
  const asked: string[] = [];
  const cloud = server(cards);
  const answers = {
    ...cloud,
    '/createCustomer': () => void asked.push('customer'),
    '/createsource/': () => {
      asked.push('card');
      cloud['/createsource/']();
    },
  };
  const stored = { ...known, [userPath('anna')]: { stripeCustomerId: null } };
  const shown = await showPage(CardManagerCordovaPageModule, CardManagerCordovaPage, {}, stored, { cloud: answers });
  const { page } = shown;
  const auth = shown.fixture.debugElement.injector.get(AuthService);
  const close = vi.spyOn(page.result, 'close').mockImplementation(async () => {
    asked.push(`closed with ${auth.myPaymentSources.length}`);
  });
  const complete = [
    ['424242424242424', '424'],
    ['4242424242424242', '42'],
    ['4242424242424242', '424'],
  ].map(([number, cvc]) => {
    Object.assign(page, { cardNumber: number, expDate: '2030-04-01', cvc });
    return !page.disableSubmit();
  });
  expect(complete).toEqual([false, false, true]);
  expect(page.createCard()).toEqual({ number: '4242424242424242', expYear: '2030', expMonth: '04', cvc: '424' });
  await Promise.all([page.submitCard(), page.submitCard()]);
  expect(asked).toEqual(['customer', 'card', 'closed with 1']);
  expect(close).toHaveBeenCalledOnce();
});

test('a refused card is told in words, and the form is empty again', async () => {
  const { page, element, said } = await web({}, server([], 'Your card was declined.'));
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const close = vi.spyOn(page.result, 'close').mockResolvedValue();
  const fields = Array.from(element.querySelector('.cardelement')!.shadowRoot!.querySelectorAll('input'));
  const type = (texts: string[]) =>
    texts.forEach((text, index) => {
      fields[index].value = text;
      fields[index].dispatchEvent(new Event('input', { bubbles: true }));
    });
  type(['4242424242424242', '0430', '12']);
  expect(page.formComplete).toBe(false);
  await page.formHandler();
  type(['4000000000000002', '0430', '123']);
  expect([page.formComplete, fields[0].value, fields[1].value]).toEqual([true, '4000 0000 0000 0002', '04 / 30']);
  await page.formHandler();
  expect(said).toEqual(["Card Not Added: Your card's security code is incomplete.", 'Card Not Added: Your card was declined.']);
  expect(fields.map(({ value }) => value)).toEqual(['', '', '']);
  expect(close).not.toHaveBeenCalled();
});

test('a failed removal is reported and the list comes back', async () => {
  const { page, said } = await web({}, server([visa]));
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await page.detachCard(master);
  await settled();
  expect(said).toEqual(['Delete card?', 'Error: There is no such card.']);
  expect([page.loadinginit, page.customerSources]).toEqual([false, [visa]]);
});

test('the wallet says why no card can be typed', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { text } = await web({ [PUBLISHABLE_KEY]: {} }, server([]));
  await settled();
  expect(text()).toContain('Card payments are not set up yet.');
});
