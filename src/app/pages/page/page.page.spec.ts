import { newMarkdownItem } from '../../../records/markdown-item';
import { PagesService } from '../../services/pages/pages.service';
import { settled, showPage } from '../../testing';
import { PagePageModule } from './page.module';
import { PagePage } from './page.page';

test('an address without a page offers the way home', async () => {
  const { text } = await showPage(PagePageModule, PagePage, { pid: 'gone' });
  expect(text()).toMatch(/Not Found.*Home/);
});

test('a page follows what staff change; its scripts run once for each markup', async () => {
  const attach = vi.spyOn(PagesService.prototype, 'attachScripts').mockResolvedValue();
  const scripts = [{ inline: 'count()', attributes: [] }];
  const stored = newMarkdownItem({ title: 'plan', html: '<p>Monday</p>', markdown: '<p>*Rest*</p>', footer: 'Ends *soon*', scripts });
  const { element, text, database } = await showPage(PagePageModule, PagePage, { pid: 'plan' }, { 'pages/plan': stored }, { user: null });
  await vi.waitFor(() => expect(text()).toBe('Quellon Monday*Rest*Ends soon'));
  expect(attach.mock.calls).toEqual([[scripts]]);

  await database.update('pages/plan', { index: 4 });
  element.dispatchEvent(new CustomEvent('ionViewWillLeave'));
  element.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  await settled();
  expect(attach).toHaveBeenCalledTimes(1);

  await database.update('pages/plan', { html: '<p>Tuesday</p>', header: '<b>Plan</b>' });
  await settled();
  expect(text()).toBe('Plan Tuesday*Rest*Ends soon');
  expect(attach).toHaveBeenCalledTimes(2);
});
