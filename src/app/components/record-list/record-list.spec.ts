import { Component, NgModule } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import type { PlatformAsset } from '../../../records/maker-asset';
import { PRODUCT } from '../../../records/product';
import { PRODUCT_COLLECTION } from '../../../records/product-collection';
import { REWARD_PROGRAM, type RewardProgram } from '../../../records/reward-program';
import { Database, OWN_SOURCE } from '../../services/database/database.service';
import { Unsaved } from '../../services/unsaved/unsaved.service';
import { settled, showPage } from '../../testing';
import { StaffModule } from '../staff.module';
import { recordList } from './record-list';

@Component({ standalone: false, template: `<app-record-list [list]="list" title="Products" />` })
class ListPage {
  readonly list = recordList(PRODUCT, {
    filter: { field: 'collection', kind: PRODUCT_COLLECTION, label: 'Collection:', header: 'Collections', all: 'All Products' },
    reordered: 'Products reordered.',
  });
}
@Component({
  standalone: false,
  template: `
    <app-record-list title="Products" [list]="list">
      @for (product of list.shown | inSteps; track product.id) {
        <app-record-row [list]="list" [record]="product" />
      }
    </app-record-list>
  `,
})
class OwnRowsPage extends ListPage {}
@NgModule({ declarations: [ListPage, OwnRowsPage], imports: [StaffModule] })
class ListPageModule {}

const product = (index: number, collection: string) => ({ ...PRODUCT.blank(), index, collection, title: `${collection} ${index}` });

test('rows that are dragged within one container keep the places of that container', async () => {
  const stored = {
    [`${PRODUCT_COLLECTION.path}/tea`]: { ...PRODUCT_COLLECTION.blank(), name: 'Tea' },
    ...Object.fromEntries(['tea', 'cup', 'tea', 'tea'].map((of, index) => [`${PRODUCT.path}/${index}`, product(index, of)])),
    [`${PRODUCT.path}/0-imported`]: { title: 'without a position', collection: 'cup' },
  };
  const { page, database, text, said, world } = await showPage(ListPageModule, ListPage, {}, stored, {
    answers: { Collections: 'tea', Leave: false },
  });
  const { list } = page;
  const complete = vi.fn();
  const titles = () => list.shown.map(({ title }) => title);
  expect(text()).toMatch(/Cup 1.*Without A Position$/);
  await list.chooseContainer();
  expect(titles()).toEqual(['tea 0', 'tea 2', 'tea 3']);

  list.move({ detail: { from: 1, to: 1, complete } });
  expect(list.dragged).toBe(false); // a press on the handle moves nothing
  list.move({ detail: { from: 2, to: 0, complete } });
  expect(complete).toHaveBeenCalledWith(false); // Angular moves the row
  await database.update(`${PRODUCT.path}/1`, { title: 'mug' });
  await settled();
  expect([titles(), list.all?.[1].title]).toEqual([['tea 3', 'tea 0', 'tea 2'], 'mug']); // a change from elsewhere shows, and does not undo it
  vi.spyOn(TestBed.inject(Database), 'saveOrder').mockRejectedValueOnce(new Error('refused'));
  await list.saveOrder();
  expect([titles(), list.dragged]).toEqual([['tea 3', 'tea 0', 'tea 2'], true]);
  const mayLeave = () => TestBed.inject(Unsaved).mayLeave();
  expect(await mayLeave()).toBe(false);
  await list.saveOrder();
  await settled();
  expect(await mayLeave()).toBe(true);
  expect([titles(), list.dragged, said.at(-1)]).toEqual([['tea 3', 'tea 0', 'tea 2'], false, 'Products reordered.']);

  list.move({ detail: { from: 2, to: 0, complete } });
  const choose = async (container: string) => {
    world.answers = { Collections: container };
    await list.chooseContainer();
    await settled();
    return titles().join();
  };
  expect([await choose('cup'), await choose('tea')]).toEqual(['mug,without a position', 'tea 2,tea 3,tea 0']); // saved before the change
});

test.each([
  ['gone by now', 'not-found', false, 'Products reordered.'],
  ['refused', 'permission-denied', true, 'Error: You do not have permission to do this.'],
])('an order whose rows are %s', async (_, code, waits, told) => {
  const stored = Object.fromEntries([0, 1].map((index) => [`${PRODUCT.path}/${index}`, product(index, 'tea')]));
  const { page, said } = await showPage(ListPageModule, ListPage, {}, stored);
  TestBed.inject(OWN_SOURCE).commit = () => Promise.reject(Object.assign(new Error(), { code }));
  page.list.move({ detail: { from: 1, to: 0, complete: vi.fn() } });
  await page.list.saveOrder();
  expect([page.list.dragged, said.at(-1)]).toEqual([waits, told]);
});

test('a list of some records follows its condition, and hands it to the editor of a new one', async () => {
  const stored = Object.fromEntries(['tea', 'cup'].map((of, index) => [`${PRODUCT.path}/${index}`, product(index, of)]));
  const { page, text, went } = await showPage(ListPageModule, ListPage, {}, stored);
  let collection = 'tea';
  Object.assign(page.list.differs, { where: () => [['collection', '==', collection]], addWith: () => ({ collection }) });
  page.list.readAnew();
  await settled();
  expect(text()).toMatch(/Tea 0$/);
  collection = 'cup';
  page.list.readAnew();
  await settled();
  expect(text()).toMatch(/Cup 1$/);
  page.list.add();
  await settled();
  expect(went).toEqual(['/products/manager/add?collection=cup']);
});

test.each([
  ['the usual rows', ListPage],
  ['rows of its own', OwnRowsPage],
])('a long list with %s is drawn in steps', async (_, shown) => {
  const stored = Object.fromEntries(Array.from({ length: 90 }, (_, index) => [`${PRODUCT.path}/${index}`, product(index, 'tea')]));
  const { element } = await showPage(ListPageModule, shown, {}, stored);
  expect([element.querySelectorAll('app-record-row').length, element.querySelectorAll('.listend').length]).toEqual([40, 1]);
});

test('a published reward programme keeps its code to the business', async () => {
  @Component({ standalone: false, template: `<app-record-list [list]="list" title="Programs" />` })
  class ProgramsPage {
    readonly list = recordList(REWARD_PROGRAM);
  }
  @NgModule({ declarations: [ProgramsPage], imports: [StaffModule] })
  class ProgramsPageModule {}
  const stored = { [`${REWARD_PROGRAM.path}/card`]: { ...REWARD_PROGRAM.blank(), name: 'card', password: 'secret' } };
  const { element, maker } = await showPage(ProgramsPageModule, ProgramsPage, {}, stored);
  for (let tap = 0; tap < 5; tap++) {
    element.querySelector<HTMLElement>('app-record-row h2')?.click();
    await settled();
  }
  await vi.waitUntil(() => maker.readList('assets').length); // the service is fetched with the first tap
  const [{ asset }] = maker.readList<PlatformAsset & { id: string }>('assets');
  expect(asset).toMatchObject({ name: 'card' } satisfies Partial<RewardProgram>);
  expect(asset).not.toHaveProperty('password');
});
