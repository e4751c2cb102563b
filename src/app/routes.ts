import { inject } from '@angular/core';
import type { Route, Routes } from '@angular/router';

import { enter } from './guard/enter';
import { leave } from './guard/leave';
import { account } from './routes/account';
import { bookings } from './routes/bookings';
import { brand } from './routes/brand';
import { catalogue } from './routes/catalogue';
import { charts } from './routes/charts';
import { checkoutSettings } from './routes/checkout-settings';
import { content } from './routes/content';
import { controls } from './routes/controls';
import { customers } from './routes/customers';
import { forms } from './routes/forms';
import { frame } from './routes/frame';
import { groups } from './routes/groups';
import { media } from './routes/media';
import { notes } from './routes/notes';
import { notifications } from './routes/notifications';
import { orders } from './routes/orders';
import { places } from './routes/places';
import type { PageRow } from './routes/page';
import { maker } from './routes/maker';
import { rewards } from './routes/rewards';
import { subscriptions } from './routes/subscriptions';
import { support } from './routes/support';
import { timers } from './routes/timers';
import { ThemeService } from './services/theme/theme.service';

/** Every page with its addresses and its access; each area keeps its own rows. */
export const PAGES: PageRow[] = [
  frame,
  account,
  places,
  brand,
  groups,
  media,
  catalogue,
  checkoutSettings,
  orders,
  bookings,
  rewards,
  subscriptions,
  charts,
  forms,
  timers,
  content,
  notes,
  notifications,
  support,
  controls,
  customers,
  maker,
].flat(2);

const parameters = (path: string): string => path.replace(/:[^/]+/g, '~');

/** Literal segments stand before parameters, so that "products/manager" is never taken for a product, whatever the order of the rows. */
const byPrecedence = (one: PageRow, other: PageRow): number => (parameters(one.path) < parameters(other.path) ? -1 : 1);

const toRoute = ({ path, load, access }: PageRow): Route => ({
  path,
  pathMatch: 'full',
  canActivate: [enter(access)],
  canDeactivate: [leave],
  data: { access },
  loadChildren: async () => Object.values(await load())[0],
});

/** The app begins at the home page that it knows, which may be that of the last visit. One without a page would lead back here for ever. */
const START: Route = {
  path: '',
  pathMatch: 'full',
  redirectTo: () => {
    const { homeRoute } = inject(ThemeService);
    return homeRoute && /^\/[^?#]/.test(homeRoute) ? homeRoute : '/home';
  },
};

/** An address that no page has leads home. */
export const routes: Routes = [...[...PAGES].sort(byPrecedence).map(toRoute), START, { path: '**', redirectTo: '/home' }];
