import { CONTENT, type ContentItem, newCta } from '../../../records/content';
import { CONTENT_CONTAINER, type ContentContainer } from '../../../records/content-container';
import { newMarkdownItem } from '../../../records/markdown-item';
import { USER_GROUP, type UserGroup } from '../../../records/user-group';
import { settled, showPage } from '../../testing';
import { ContentManagerCrudPageModule } from './content-manager-crud.module';
import { ContentManagerCrudPage } from './content-manager-crud.page';

const published = new Date(2027, 0, 1);
const open = (cid: string, item: Partial<ContentItem> = {}) =>
  showPage(
    ContentManagerCrudPageModule,
    ContentManagerCrudPage,
    { cid },
    {
      [`${CONTENT_CONTAINER.path}/old`]: { ...CONTENT_CONTAINER.blank(), title: 'Old' },
      [`${CONTENT_CONTAINER.path}/letter`]: {
        ...CONTENT_CONTAINER.blank(),
        type: 'publication',
        title: 'Letter 7',
        publicationDate: published,
      },
      ...(cid === 'add' ? {} : { [`${CONTENT.path}/${cid}`]: { ...CONTENT.blank(), ...item } }),
    },
    { roles: ['staff'], answers: { MarkdownEditorPage: { role: 'save', data: newMarkdownItem({ title: 'How', markdown: 'So.' }) } } },
  );

test('a new article is filed under its new topic and its issue, and its buttons have their groups', async () => {
  const { page, database, said, went } = await open('add');
  const ctas = [
    { ...newCta('a'), newUserGroupName: 'readers' },
    { ...newCta('b'), newUserGroupName: 'others', addToGroup: 'gold' },
  ];
  Object.assign(page.editor.record, { heading: 'Sleep', topicId: 'old', publicationId: 'letter', ctas });
  page.topics.newName = 'Rest';
  await page.slides.add();
  expect(database.readList(CONTENT.path)).toEqual([]);
  await page.editor.add();

  const [item] = database.readList<ContentItem>(CONTENT.path);
  const topic = database.readList<ContentContainer>(CONTENT_CONTAINER.path).find(({ title }) => title === 'Rest');
  const [group, ...more] = database.readList<UserGroup>(USER_GROUP.path);
  expect(topic?.type).toBe('topic');
  expect(item).toMatchObject({ topicId: topic?.id, topicTitle: 'Rest', publicationTitle: 'Letter 7', publicationReleaseDate: published });
  expect(item.content.map(({ title }) => title)).toEqual(['How']);
  expect([group.description, more]).toEqual(['Group to manage users who complete content. (Sleep)', []]);
  expect(item.ctas.map(({ addToGroup }) => addToGroup)).toEqual([group.id, 'gold']);
  expect([said[0], went]).toEqual(['Add content?', ['/contentManager']]);
});

test('in a stored article a changed slide is stored at once, with all that its editor does not show', async () => {
  const { page, database } = await open('squat', {
    heading: 'Squat',
    videoUrl: 'film.mp4',
    content: [newMarkdownItem(), newMarkdownItem()],
  });
  const stored = () => database.read<ContentItem>(`${CONTENT.path}/squat`);
  const titles = () => stored()?.content.map(({ title }) => title);
  await page.slides.add();
  expect(titles()).toEqual([null, null]);
  await page.slides.edit(1);
  await settled();
  expect(titles()).toEqual([null, 'How', 'How']);
  await page.slides.remove(0);
  await settled();
  expect([titles(), stored()?.videoUrl]).toEqual([['How', 'How'], 'film.mp4']);
});
