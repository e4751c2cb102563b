import { type DebugElement, isSignal, reflectComponentType, type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ROUTES } from '@angular/router';

import { ASSET_KINDS } from '../records/asset-kinds';
import { SectionComponent } from './components/section/section.component';
import { PAGES } from './routes';
import { settled, showPage, type Stored } from './testing';

/** Two records of each kind, so that every select has a choice. */
const STORED: Stored = Object.fromEntries(
  ASSET_KINDS.flatMap(({ path, record }) =>
    record ? ['one', 'two'].map((id) => [`${path}/${id}`, { ...record.blank(), id, name: id, title: id }]) : [],
  ),
);

/** Everything that a row may write into: plain fields and signals of the page and the components around it, of an editor and a service. */
function held(part: unknown, depth = 0): unknown {
  if (isSignal(part)) return held(part(), depth);
  if (typeof part !== 'object' || part === null) return typeof part === 'function' ? null : part;
  if ([Object, Array, Date].some(({ prototype }) => prototype === Reflect.getPrototypeOf(part))) return part;
  if ('record' in part) return part.record;
  return depth < 3 ? Object.values(part).map((inner) => held(inner, depth + 1)) : null;
}
function heldAround(row: DebugElement): string {
  const around = new Set<unknown>();
  for (let one = row.parent; one; one = one.parent) if (/^app-|^div$/.test(one.name)) around.add(one.componentInstance);
  const met = new WeakSet();
  return JSON.stringify(
    Array.from(around, (one) => held(one)),
    (_, part: unknown) => {
      if (typeof part !== 'object' || part === null) return part;
      return met.has(part) ? null : met.add(part) && part;
    },
  );
}

/** Another value of the same sort; undefined where there is none to choose. */
function other({ name, componentInstance: row }: DebugElement): unknown {
  const now = row.value();
  if (row.options) {
    const values = row
      .options()
      .map((option: unknown) => (typeof option === 'object' && option && 'value' in option ? option.value : option));
    const next = values.find((value: unknown) => value !== now && value !== null);
    return Array.isArray(now) && next !== undefined ? [next] : next;
  }
  if (/toggle/.test(name)) return !now;
  if (/number/.test(name)) return (now ?? 0) + 7;
  if (/date|moment/.test(name)) return new Date(+(now ?? 0) + 86_400_000);
  if (/time/.test(name)) return '7:00';
  return `${now ?? ''}x`;
}

/** Opens every section, gives every row another value, also those that appear upon it, and names the rows and buttons without effect. */
async function withoutEffect({ fixture }: Awaited<ReturnType<typeof showPage>>): Promise<string[]> {
  const all = (wanted: (element: DebugElement) => boolean) => {
    fixture.detectChanges();
    return fixture.debugElement.queryAll(wanted);
  };
  for (const { componentInstance: section } of all(({ componentInstance: one }) => one instanceof SectionComponent)) section.open.set(true);
  const tried = new Set<unknown>();
  const dead: string[] = [];
  const next = () => all(({ name, componentInstance: row }) => /^app-.*-rows?$/.test(name) && isSignal(row.value) && !tried.has(row))[0];
  for (let row = next(); row; row = next()) {
    tried.add(row.componentInstance);
    const value = other(row);
    const before = heldAround(row);
    if (value === undefined) continue;
    row.componentInstance.value.set(value);
    if (heldAround(row) === before) await settled();
    if (heldAround(row) === before) dead.push(`${row.name} ${row.componentInstance.label?.()}`);
  }
  const unheard = all(({ name, listeners }) => /^(ion-)?button$/.test(name) && !listeners.some((listener) => listener.name === 'click'));
  const buttons = unheard.map(({ nativeElement }) => nativeElement as HTMLElement).filter((button) => !button.closest('[aria-hidden]'));
  return [...dead, ...buttons.map(({ outerHTML }) => outerHTML)];
}

const options = { roles: ['staff' as const, 'developer' as const] };

test.each(PAGES.filter(({ access }) => access === 'staff').map(({ path, load }) => [path, load] as const))(
  'every row and button of %s does something',
  async (path, load) => {
    const module = Object.values(await load())[0] as Type<unknown>;
    TestBed.configureTestingModule({ imports: [module] });
    const page = TestBed.inject(ROUTES).flat()[0].component as Type<unknown>;
    TestBed.resetTestingModule();
    const params = Object.fromEntries([...path.matchAll(/:(\w+)/g)].map(([, name]) => [name, 'add']));
    expect(
      await withoutEffect(await showPage(module, page, params, STORED, { ...options, url: `/${path.replace(/:\w+/g, 'add')}` })),
    ).toEqual([]);
  },
);

test.each<[page: string, inputs: Record<string, unknown>, module?: string]>([
  ['bookables-add-item', {}],
  ['bookables-add-status-notification', {}],
  ['bookables-add-unavailability', {}],
  ['bookable-weekly-recurrance-config-crud', {}],
  ['checkout-pos-submit', {}],
  ['checkout-settings-status-crud', { mode: 'add' }],
  ['checkout-shipping-addresses-manage', {}],
  ['content-cta-crud', {}],
  ['details-hours-set-split', {}],
  ['form-item-configurations', { type: 'text' }],
  ['form-item-manager', {}],
  ['markdown-editor', {}],
  ['markdown-link-crud', {}],
  ['media-upload-detail', {}],
  ['menu-item-crud-adaptive-shipping', {}],
  ['menu-item-crud-inventory-tracker', {}],
  ['menu-item-options-assign', {}],
  ['pellion-my-theme-variable-picker', { type: 'text', name: 'x' }],
  ['pellion-page-crud', { mode: 'add', showSubpages: true }],
  ['pellion-route-wizard', {}],
  ['reward-settings-level-crud', {}],
  ['subscribable-manager-crud-plan', {}],
  ['timer-manager-interval-crud', {}],
  ['user-staff-crud-note', { uid: 'ben' }, 'user-staff-detail'],
])('every row and button of the modal %s does something', async (name, inputs, home = name) => {
  const pages: Type<unknown>[] = Object.values(await import(`./pages/${name}/${name}.page.ts`));
  const page = pages.find((one) => typeof one === 'function' && reflectComponentType(one))!;
  const [module] = Object.values<Type<unknown>>(await import(`./pages/${home}/${home}.module.ts`));
  expect(await withoutEffect(await showPage(module, page, {}, STORED, { ...options, inputs }))).toEqual([]);
});
