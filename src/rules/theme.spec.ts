import { BUILT_IN_THEME, type ThemeVariables } from '../records/theme';
import { contrast, isDark } from './colours';
import { quickTheme } from './quick-themes';
import { hasFaintIcons, readableStyle, themeStyle } from './theme';

const properties = (variables: Partial<ThemeVariables>) =>
  new Map(
    themeStyle(variables)
      .split(';\n')
      .map((line) => line.split(': ') as [string, string]),
  );

describe('theme style', () => {
  it('writes every colour, size and the font, with the shades made from them', () => {
    const style = properties({});
    style.delete('');
    expect(style.size).toBe(81);
    expect(Object.fromEntries(style)).toMatchObject({
      '--fontname': 'Indie Flower',
      '--itemheader': '#333',
      '--itemsubheader': '#666',
      '--headingborderradius': '10px',
      '--tabbaricon': '#555',
      '--navbarctrlbtn': '#AEAEAE',
      '--ion-color-primary': '#333333',
      '--ion-color-primary-rgb': '51,51,51',
      '--ion-color-primary-contrast-rgb': '255,255,255',
      '--ion-color-primary-shade': '#2E2E2E',
      '--ion-color-primary-tint': '#383838',
    });
  });

  it('falls back to the built-in value where a stored one is missing or no colour', () => {
    const style = properties({ navbaricons: '#FF0000', appprimary: 'reddish', contentbackground: undefined });
    expect([style.get('--navbaricons'), style.get('--ion-color-primary'), style.get('--contentbackground')]).toEqual([
      '#FF0000',
      '#333333',
      '#ffffff',
    ]);
  });

  it.each([
    ['#00b400', true],
    ['#333', true],
    ['#7f7f7f', true],
    ['#808080', false],
    ['#f8f8f8', false],
  ])('%s is dark: %s', (colour, dark) => expect(isDark(colour)).toBe(dark));

  it.each([
    ['grey second lines on light grey', { itemsubheading: '#ccc', itembackground: '#f8f8f8' }, { '--itemsubheader': '#525252' }],
    ['white on a light card', { itemheading: '#ffffff', itembackground: '#7bd8cc' }, { '--itemheader': '#000000' }],
    ['yellow icons in a light bar', { navbaricons: '#ffd166', navbarbackground: '#f8f8f8' }, { '--navbaricons': '#665429' }],
    ['white on a blue button', { appprimary: '#03a9f4', appprimarycontrast: '#ffffff' }, { '--ion-color-primary-contrast': '#000000' }],
    ['white on a red button', { appprimary: '#e63946' }, { '--ion-color-primary-contrast': null, '--ion-color-primary': '#CF333F' }],
    ['the built-in theme', {}, { '--itemfeature': null }],
  ])('draws %s so that it can be read', (_, look, colours) => {
    expect(Object.fromEntries(readableStyle(look))).toMatchObject(colours);
  });

  it('leaves no text of a quick theme unread, whatever its colour', () => {
    const colours = ['#e63946', '#f4a261', '#2a9d8f', '#ffd166', '#8e24aa', '#808080', '#03a9f4', '#cfe3d8'];
    const faint = ['solid', 'navfeature', 'headerfeature', 'focusgrey'].flatMap((name) =>
      colours.filter((colour) => {
        const look = quickTheme(name, colour, BUILT_IN_THEME)!;
        const drawn = properties(look);
        for (const [name, value] of readableStyle(look)) if (value) drawn.set(name, value);
        return ['--itemheader', '--itemsubheader'].some((text) => contrast(drawn.get(text)!, drawn.get('--itembackground')!) < 4.5);
      }),
    );
    expect(faint).toEqual([]);
  });

  it('finds icons that can hardly be seen on their cards', () => {
    expect(hasFaintIcons({})).toBe(false);
    expect(hasFaintIcons({ itemicon: '#14213d', itembackground: '#1e325c' })).toBe(true);
  });
});

describe('quick themes', () => {
  const current: ThemeVariables = { ...BUILT_IN_THEME, booleanheadingbarhidden: true, selectproductdisplay: 'grid' };

  it.each([
    ['solid', '#333333', { headingbackground: '#4D4D4D', itemheading: '#ffffff', contentbackground: '#333333' }],
    ['solid', '#f8f8f8', { headingbackground: '#AEAEAE', itemheading: '#000000' }],
    ['focusgrey', '#333333', { itemicon: '#242424', navbarbackground: '#f8f8f8', itemborderradius: '10px' }],
    ['focusgrey', '#f8f8f8', { itemicon: '#FFFFFF' }],
    ['navfeature', '#00b400', { navbarbackground: '#00b400', navbaricons: '#ffffff', headingbarbackground: '#f8f8f8' }],
    ['headerfeature', '#00b400', { headingbarbackground: '#00b400', itemborderradius: '6px' }],
  ])('%s makes a whole look from %s', (name, focus, some) => {
    const theme = quickTheme(name, focus, current);
    expect(theme).toMatchObject({
      ...some,
      fontname: 'K2D',
      appprimary: focus,
      booleanheadingbarhidden: true,
      selectproductdisplay: 'list',
    });
    expect(Object.keys(theme!).sort()).toEqual(Object.keys(BUILT_IN_THEME).sort());
  });

  it('knows no other name', () => expect(quickTheme('toString', '#333333', current)).toBeNull());
});
