/*
 * Runs the embedding page against a maker record that is written only after the page has opened.
 * The page's first build has then already run, so the test builds once more, parses the joined
 * code as HTML and copies one badge with a clipboard that first refuses and then accepts.
 */
import { environment } from '../../../environments/environment';
import { displayConfigPath } from '../../../records/maker-app';
import { settled, showPage } from '../../testing';
import { StaffEmbeddingPageModule } from './staff-embedding.module';
import { StaffEmbeddingPage } from './staff-embedding.page';

test('gives the code of the badges that lead somewhere, and says "Copied" when it is so', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {}); // told while the maker knows nothing
  const { page, maker, said } = await showPage(StaffEmbeddingPageModule, StaffEmbeddingPage);
  const config = { appName: 'the "fit" club', appstoreId: '7', appId: 'com.fit' };
  await maker.replace(displayConfigPath(environment.zuvoId), { config });
  await page['build']();
  await settled();
  const html = document.createElement('div');
  html.innerHTML = page.allHtml;
  // Two anchors come from three badges: the one without a link adds no code. The quotes in the app
  // name arrive as %22, so they cannot end the href attribute early.
  expect([...html.querySelectorAll('a')].map(({ href, children }) => [href, children.length])).toEqual([
    ['https://apps.apple.com/au/app/the%20%22fit%22%20club/id7?mt=8', 1],
    ['https://play.google.com/store/apps/details?id=com.fit', 1],
  ]);

  const copied: string[] = [];
  let refuses = true;
  vi.stubGlobal('navigator', {
    clipboard: { writeText: (text: string) => (refuses ? Promise.reject(new Error('No.')) : Promise.resolve(copied.push(text))) },
  });
  await page.copy(page.codeOf(1), 'Playstore');
  // Taking the refusal off the list here leaves only the success for the last expectation.
  expect(said.pop()).toContain('Not Copied');
  refuses = false;
  await page.copy(page.codeOf(1), 'Playstore');
  vi.unstubAllGlobals();
  expect([said, copied]).toEqual([['Copied: Playstore code is in clipboard'], [page.codeOf(1)]]);
});
