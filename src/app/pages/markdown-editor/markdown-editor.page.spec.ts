import { TestBed } from '@angular/core/testing';

import { newMarkdownItem } from '../../../records/markdown-item';
import type { Role } from '../../../records/user';
import type { Inputs } from '../../services/overlays/overlays.service';
import { setScene, type Options } from '../../testing';
import { MarkdownEditorPageModule } from './markdown-editor.module';
import { MarkdownEditorPage } from './markdown-editor.page';

const picked = (data: string) => ({ MediaSelectorPage: { role: 'add', data } });

async function editor(inputs: Inputs<MarkdownEditorPage>, roles: Role[], answers: Options['answers'] = {}) {
  const { world } = await setScene({}, { roles, answers }, [MarkdownEditorPageModule]);
  const fixture = TestBed.createComponent(MarkdownEditorPage);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  fixture.autoDetectChanges();
  const page = fixture.componentInstance;
  const saved: unknown[] = [];
  vi.spyOn(page.result, 'close').mockImplementation(async (role, block) => void saved.push(role, block));
  const tabs = () => {
    fixture.detectChanges();
    return [...(fixture.nativeElement as HTMLElement).querySelectorAll('ion-segment-button')].map((tab) => tab.textContent?.trim());
  };
  return { page, saved, tabs, world };
}

test('a block is edited as Markdown and comes back whole, the opener keeps its own until then', async () => {
  const block = newMarkdownItem({ title: 'care', markdown: 'Wipe it.', html: '<b>Dry it.</b>', headingIcon: '', index: 3 });
  const given = structuredClone(block);
  const { page, saved, tabs, world } = await editor({ block, basicMode: true }, ['staff'], picked('https://files.example/mat.png'));
  expect(tabs()).toEqual([]);
  await page.addMedia('image');
  world.answers = picked('https://files.example/rain.mp3');
  await page.addMedia('audio');
  expect(block).toEqual(given);

  page.save();
  const markdown = expect.stringMatching(
    /^!\[image\]\(https:\/\/files\.example\/mat\.png\)\n\nWipe it\.\n<audio controls>[^]*rain\.mp3[^]*<\/audio>\n$/,
  );
  expect(saved).toEqual(['save', { ...block, markdown, headingIcon: 'arrow-dropright', index: 99 }]);
});

test('a page that is refused stays in the editor', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const store = vi.fn().mockRejectedValueOnce(new Error('No connection.')).mockResolvedValueOnce(undefined);
  const { page, saved, world } = await editor({ store }, ['staff']);
  await page.save();
  expect([world.said, saved]).toEqual([['Error: No connection.'], []]);
  await page.save();
  expect(saved).toEqual(['save', page.draft()]);
});

test.each<[string, boolean, Role[], string[]]>([
  ['a developer has the title of a block', true, ['developer'], ['Meta', 'Body']],
  ['staff edit all of a page but its scripts', false, ['staff'], ['Meta', 'Header', 'Body', 'Footer', 'Styles', 'Links']],
  ['a developer edits these too', false, ['developer'], ['Meta', 'Header', 'Body', 'Footer', 'Styles', 'Links', 'Scripts']],
])('%s', async (_, basicMode, roles, expected) => {
  expect((await editor({ basicMode }, roles)).tabs()).toEqual(expected);
});

test('pieces go to the start of the text on show: markup everywhere but in the Markdown of the body', async () => {
  const links = ['/one', '', '/two'].map((route) => ({ title: route, route, icon: 'star' }));
  const answers = { ...picked('https://files.example/a.png'), PellionRouteWizardPage: { role: 'add', data: links } };
  const { page } = await editor({ block: { header: 'Old', meta: ['no_header'] } }, ['staff'], answers);
  page.switchContentMode();
  page.mode.set('header');
  await page.addMedia('image');
  expect(page.draft().header).toBe('<img src="https://files.example/a.png" alt="">\n\nOld');

  page.mode.set('content');
  await page.addButton();
  expect(page.draft().markdown.match(/\/(one|two)<\/ion-button>/g)).toEqual(['/two</ion-button>', '/one</ion-button>']);
  expect(page.draft().html).toBe('');
  expect(page.suggestedTags.map(({ tag }) => tag)).toEqual(['features_menu', 'utilities_menu']);
});
