import type { Router } from '@angular/router';

import { isOffered } from './control-tiles';

const pages = ['purchases/manager', 'checkout/manager/:cst', 'pages/:pid', 'controls/:control', 'rewardActivity/:rpid'];
const router = { config: [...pages.map((path) => ({ path })), { path: ':/:', redirectTo: '/home' }] } as unknown as Router;

test.each([
  ['a page', '/purchases/manager', true],
  ['a page with a free last part', '/checkout/manager/invoice', true],
  ['a search that needs no record', '/rewardActivity/search', true],
  ['a group with such a page', '/controls/store', true],
  ['a group whose groups hold one', '/controls/checkout_bookings', true],
  ['a group without any', '/controls/forms', false],
  ['an address that only a page of the business could have', '/pages/manager', false],
  ['an area that is not there', '/controls/users', false],
])('%s is offered: %s %s', (_, route, offered) => {
  expect(isOffered(router, route)).toBe(offered);
});
