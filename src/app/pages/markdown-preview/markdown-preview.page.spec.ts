import { newMarkdownItem } from '../../../records/markdown-item';
import { settled, showPage } from '../../testing';
import { MarkdownPreviewPageModule } from './markdown-preview.module';
import { MarkdownPreviewPage } from './markdown-preview.page';

test('a button of the previewed page leads nowhere; afterwards the app follows links again', async () => {
  const inputs = { page: newMarkdownItem({ html: '<p>Monday</p>' }) };
  const { fixture, went } = await showPage(MarkdownPreviewPageModule, MarkdownPreviewPage, {}, {}, { inputs });
  const press = async () => {
    document.dispatchEvent(new CustomEvent('routeTo', { detail: '/hours' }));
    await settled();
    return went;
  };
  expect(await press()).toEqual([]);
  fixture.destroy();
  expect(await press()).toEqual(['/hours']);
});
