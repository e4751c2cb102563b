import { TestBed } from '@angular/core/testing';

import { THEME } from '../../../records/theme';
import { ThemeService } from '../../services/theme/theme.service';
import { setScene, showPage } from '../../testing';
import { PellionMyThemeVariablePickerPageModule } from '../pellion-my-theme-variable-picker/pellion-my-theme-variable-picker.module';
import { PellionMyThemeVariablePickerPage } from '../pellion-my-theme-variable-picker/pellion-my-theme-variable-picker.page';
import { PellionMyThemePageModule } from './pellion-my-theme.module';
import { PellionMyThemePage } from './pellion-my-theme.page';
import { variableKind } from './variable-kinds';

test.each([
  ['navbarbackground', '#f8f8f8', 'Color', 'color-palette'],
  ['headingborderwidth', '1px', 'Value', 'apps'],
  ['selectproductdisplay', 'list', 'Select', 'options'],
  ['selectcolour', '#fff', 'Color', 'color-palette'],
  ['booleanshowtabbar', false, 'Boolean', 'power'],
  ['fontname', 'Indie Flower', 'Font', 'clipboard'],
])('%s with %s is edited as a %s', (key, value, type, icon) => {
  expect(variableKind(value, key)).toMatchObject({ type, icon });
});

test('a chosen value is shown at once, stored on saving, and gone when it is discarded', async () => {
  const apply = (value: unknown, quickthemetype = '') => ({ role: 'apply', data: { value, quickthemetype } });
  const answers = { PellionMyThemeVariablePickerPage: apply('#112233') };
  const { page, text, said, database } = await showPage(
    PellionMyThemePageModule,
    PellionMyThemePage,
    {},
    { [THEME.path]: THEME.blank() },
    { answers },
  );
  const stored = () => database.read(THEME.path);
  await page.launchVariablePicker('Color', 'navbarbackground');
  page.filterThemeKeys('NAVBARB');
  expect(text()).toMatch(/navbarbackground Saved: #f8f8f8 Replace: #112233/);
  expect([document.documentElement.style.getPropertyValue('--navbarbackground'), stored()]).toMatchObject([
    '#112233',
    { theme: { navbarbackground: '#f8f8f8' } },
  ]);
  await page.save();
  expect([said, page.changed, stored()]).toMatchObject([
    ['Saved: Theme properties saved.'],
    false,
    { theme: { navbarbackground: '#112233' } },
  ]);

  answers.PellionMyThemeVariablePickerPage = apply('#00b400', 'solid');
  await page.launchVariablePicker('Theme', 'solid');
  expect(TestBed.inject(ThemeService).redefinedVariables).toMatchObject({ contentbackground: '#00b400' });
  page.discard();
  expect([page.changed, document.documentElement.style.getPropertyValue('--contentbackground')]).toEqual([false, '#ffffff']);
});

test.each([
  ['Color', 'navbarbackground', '#123456'],
  ['Value', 'itempadding', '5px'],
  ['Boolean', 'booleanshowtabbar', false],
  ['Image', 'inappicon', ''],
  ['Theme', 'solid', '#000000'],
] as const)('the picker of a %s begins with what is in force', async (type, name, value) => {
  await setScene({}, {}, [PellionMyThemeVariablePickerPageModule]);
  TestBed.inject(ThemeService).redefinedVariables = { navbarbackground: '#123456' };
  const { componentRef, componentInstance: page } = TestBed.createComponent(PellionMyThemeVariablePickerPage);
  componentRef.setInput('type', type);
  componentRef.setInput('name', name);
  const close = vi.spyOn(page.result, 'close').mockResolvedValue();
  page.save();
  expect(close).toHaveBeenCalledWith('apply', { value, type, quickthemetype: type === 'Theme' ? 'solid' : '' });
});
