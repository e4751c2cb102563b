import { inject, Injectable } from '@angular/core';

import { environment } from '../../../environments/environment';
import {
  BUILT_IN_THEME,
  FONTS,
  HomepageRule,
  MenuEntry,
  THEME,
  THEME_IMAGES,
  ThemeImages,
  ThemeRecord,
  ThemeVariables,
} from '../../../records/theme';
import { isDark } from '../../../rules/colours';
import { changesOf, mergedEntries, same } from '../../../rules/same';
import { completeTheme, hasFaintIcons, isPale, flatMenu, gridSpan, readableStyle, signinSpan, themeStyle } from '../../../rules/theme';
import { askBeforeClosing } from '../closing';
import { Database } from '../database/database.service';
import { LastSeen } from '../database/last-seen.service';
import { statusBar } from '../device/status-bar';
import { uploadDataUrl } from '../firebase/upload';
import { asAddress } from '../page-address';
import { PagesService } from '../pages/pages.service';
import { replaceLostPictures } from './lost-pictures';

type Images = ThemeImages['images'];

/** How long the first screen waits for the business's look before it starts with the built-in one. */
const PATIENCE = 8_000;

/** The parts of the navigation as the editors call them, each with the field that the app shows and the copy of what is stored. */
const NAVIGATION = [
  ['features', 'pages', 'savedPages'],
  ['utilities', 'utilities', 'savedUtilities'],
  ['tabs', 'tabs', 'savedTabs'],
  ['homepage', 'homepage', 'savedHomepage'],
  ['homepages', 'homepages', 'savedHomepages'],
] as const;
type Part = (typeof NAVIGATION)[number];
type Navigation = Pick<ThemeRecord, Part[1]>;

/** The business's look and navigation, in force before the first screen and followed live. */
@Injectable({ providedIn: 'root' })
export class ThemeService {
  private readonly database = inject(Database);
  private readonly lastSeen = inject(LastSeen);
  private readonly pagesService = inject(PagesService);

  readonly availableFonts = FONTS;
  /** The variables in force, without the editors' pending changes. */
  defaults: ThemeVariables = { ...BUILT_IN_THEME };
  /** Pending changes, drawn over `defaults` until they are saved or discarded. */
  redefinedVariables: Partial<ThemeVariables> = {};
  images: Images = THEME_IMAGES.blank().images;
  savedImages: Images | null = null;
  pages: MenuEntry[] = [];
  utilities: MenuEntry[] = [];
  tabs: MenuEntry[] = [];
  homepage = THEME.blank().homepage;
  homepages: HomepageRule[] = [];
  /** Copies of the lists as they are stored, with the same entries; null after a change inside an entry. */
  savedPages: MenuEntry[] | null = null;
  savedUtilities: MenuEntry[] | null = null;
  savedTabs: MenuEntry[] | null = null;
  savedHomepage: string | null = null;
  savedHomepages: HomepageRule[] | null = null;
  private stored: Partial<Navigation> = {};
  /** Every link of the menus, for the look-up by address; built when it is first needed. */
  flatpages: MenuEntry[] | null = null;
  preloadPages = false;
  splitDisabled = true;
  hideHeadingbar = false;
  utilitiesDisabled = false;
  homeRoute: string | null = null;
  /** While true the navigation bar offers to copy the present address into `routeClipboard`. */
  routeClipMode = false;
  routeClipboard: string | null = null;
  emulatePhone = false;
  emulateTablet = false;
  /** True while the remote lock is on: no menu opens, whatever the theme says. */
  locked = false;

  constructor() {
    document.title = environment.appName;
    askBeforeClosing(() => this.pending);
    replaceLostPictures(() => this.images.inappicon);
    this.lastSeen.live<ThemeImages>(THEME_IMAGES.path).subscribe((record) => {
      if (!record?.images) return;
      const chosen = this.savedImages ? changesOf(this.images, this.savedImages) : {};
      this.savedImages = { ...THEME_IMAGES.blank().images, ...record.images };
      this.images = { ...this.savedImages, ...chosen };
      const { inappicon } = this.savedImages;
      if (inappicon) document.getElementById('appFavicon')?.setAttribute('href', inappicon);
    });
  }

  /** Done when the first screen may show: the look is applied and, where the business wants it, the custom pages are there. */
  loadThemeInInitializer(): Promise<void> {
    return new Promise((ready) => {
      setTimeout(ready, PATIENCE);
      this.lastSeen.live<ThemeRecord>(THEME.path).subscribe((record) => {
        this.apply(record);
        if (record?.preloadPages) void this.pagesService.loadPagesSync().then(() => ready());
        else {
          this.pagesService.loadPagesAsync();
          ready();
        }
      });
    });
  }

  private apply(record: Partial<ThemeRecord> | null): void {
    if (record?.theme) {
      this.defaults = completeTheme(record.theme);
      this.placeMenus();
      this.utilitiesDisabled = this.defaults.booleanutilitymenuhidden;
      this.hideHeadingbar = this.defaults.booleanheadingbarhidden;
    } else this.defaults = { ...BUILT_IN_THEME };
    if (record) this.applyNavigation(record);
    this.flatpages = null;
    this.setTheme(this.redefinedVariables);
  }

  /** Beside the page, where the business wants them there. A phone has no room for them. */
  placeMenus(): void {
    this.splitDisabled = this.emulatePhone || this.defaults.booleansplitdisabled;
  }

  /** What staff are arranging here stays when a colleague stores something, beside what he has changed; all else follows. */
  private applyNavigation(record: Partial<ThemeRecord>): void {
    const arranged = NAVIGATION.filter(([part, field]) => field in this.stored && this.changed(part));
    const before = this.stored;
    this.stored = Object.fromEntries(NAVIGATION.map(([, field]) => [field, record[field]]).filter(([, value]) => value !== undefined));
    for (const part of NAVIGATION) {
      const [, field, copy] = part;
      if (!arranged.includes(part)) this.showStored(part);
      else {
        const both = mergedEntries(this[field], before[field], structuredClone(this.stored[field]));
        Object.assign(this, { [field]: both ?? this[field], [copy]: this.stored[field] ?? null });
      }
    }
    this.preloadPages = record.preloadPages === true;
  }

  private showStored([, field, copy]: Part): void {
    const stored = this.stored[field];
    if (stored === undefined || stored === null) return;
    if (!same(this[field], stored)) Object.assign(this, { [field]: structuredClone(stored) });
    Object.assign(this, { [copy]: Array.isArray(stored) ? [...this[field]] : stored });
  }

  /** Stores parts of the navigation. Then all of it is shown as it is stored, so that nobody takes another, unsaved part for a saved one. */
  async saveNavigation(changes: Partial<Navigation>): Promise<void> {
    const taken = structuredClone(changes);
    try {
      await this.database.merge(THEME.path, taken);
      this.stored = { ...this.stored, ...taken };
      NAVIGATION.forEach((part) => this.showStored(part));
    } catch (error) {
      // The database has taken them back; here they stay, as changed.
      const copies = NAVIGATION.filter(([, field]) => field in taken).map(([, , copy]) => [copy, null]);
      Object.assign(this, taken, Object.fromEntries(copies));
      throw error;
    } finally {
      this.flatpages = null;
    }
  }

  /** Something inside an entry of this list has been changed, which its copy shares. */
  markChanged(section: string): void {
    for (const [name, , copy] of NAVIGATION) if (name === section) Object.assign(this, { [copy]: null });
  }

  /** Staff may look round in the app before they save what they have arranged, but it goes with the window. */
  private get pending(): boolean {
    const arranged = NAVIGATION.some(([part, field]) => !!this.stored[field] && this.changed(part));
    return arranged || this.changed('theme') || (!!this.savedImages && this.changed('images'));
  }

  /** Whether a section of the navigation and theme editors has unsaved changes. */
  changed(section: string): boolean {
    const part = NAVIGATION.find(([name]) => name === section);
    if (part) return !same(this[part[1]], this[part[2]]);
    if (section === 'theme') return Object.keys(this.redefinedVariables).length > 0;
    return section === 'images' && !same(this.images, this.savedImages);
  }

  /** Asked for the window's width, the browser would lay out a half-drawn page first. */
  readonly wide = matchMedia('(min-width: 991px)');

  /** Whether bars show the switch of the side menus. */
  get splits(): boolean {
    return this.wide.matches && this.defaults.booleansplittoggle && !this.emulatePhone;
  }

  /** Whether an address is the one that the app treats as home. */
  isHome(address: string): boolean {
    return this.homeRoute !== null && asAddress(this.homeRoute) === address;
  }

  returnPageFromFeaturesArray(route: string): MenuEntry | undefined {
    this.flatpages ??= flatMenu(this.pages, this.utilities);
    const address = asAddress(route);
    return this.flatpages.find((entry) => asAddress(entry.route) === address);
  }

  CSSTextGenerator(overrides: Partial<ThemeVariables>): string {
    return themeStyle({ ...this.defaults, ...overrides });
  }

  setTheme(overrides: Partial<ThemeVariables>): void {
    this.setGlobalCSS(this.CSSTextGenerator(overrides));
    const look = { ...this.defaults, ...overrides };
    for (const [property, colour] of readableStyle(look)) document.body.style.setProperty(property, colour);
    const classes = document.documentElement.classList;
    classes.toggle('faint-icons', hasFaintIcons(look));
    classes.toggle('pale-bar', isPale(look, 'navbarbackground'));
    classes.toggle('pale-signin', isPale(look, 'signinbackground'));
    this.setStatusbarColor();
  }

  setGlobalCSS(text: string): void {
    document.documentElement.style.cssText = text;
  }

  statusBarContentLight(): boolean {
    return !isDark(this.redefinedVariables.navbaricons || this.defaults.navbaricons);
  }

  setStatusbarColor(): void {
    statusBar.lightContent(this.statusBarContentLight());
  }

  discardThemeChanges(): void {
    this.redefinedVariables = {};
    this.setTheme({});
  }

  /** The rules for a look are fetched first, and the answers to two requests may come in any order: one look after the other. */
  private making: Promise<void> = Promise.resolve();

  /** Shows a whole look made from one colour, in place of every other pending change. */
  applyQuickTheme(name: string, focus: string): Promise<void> {
    return (this.making = this.making.catch(() => undefined).then(() => this.makeLook(name, focus)));
  }

  private async makeLook(name: string, focus: string): Promise<void> {
    const { quickTheme } = await import('../../../rules/quick-themes');
    const look = quickTheme(name, focus, this.defaults);
    if (look) this.setTheme((this.redefinedVariables = look));
  }

  /** Columns of twelve on wide screens: a picture in a grid, and the forms for signing in. */
  returnGridNumber(size: string): number | null {
    return gridSpan(size, this.splitDisabled);
  }

  returnSigninGridNumber(size: string): number | null {
    return signinSpan(size, this.splitDisabled);
  }

  /** What is changed again while the write is under way stays pending. */
  async saveThemeChanges(): Promise<void> {
    const saved = { ...this.redefinedVariables };
    await this.database.merge(THEME.path, { theme: { ...this.defaults, ...saved } });
    const changedSince = Object.entries(this.redefinedVariables).filter(([key, value]) => Reflect.get(saved, key) !== value);
    this.redefinedVariables = Object.fromEntries(changedSince);
  }

  discardImageChanges(): void {
    this.images = { ...(this.savedImages ?? THEME_IMAGES.blank().images) };
  }

  /** New pictures are uploaded first; the record is written once, when every address is known. */
  async saveImageChanges(): Promise<void> {
    const address = async ([key, value]: [string, string | null]) =>
      [key, value?.startsWith('data:') ? await uploadDataUrl(`branding/${key}`, value) : value] as const;
    const taken = this.images;
    const images = Object.fromEntries(await Promise.all(Object.entries(taken).map(address))) as unknown as Images;
    await this.saveImageChangesToAfs(images);
    this.images = { ...images, ...changesOf(this.images, taken) };
  }

  saveImageChangesToAfs(images: Images): Promise<void> {
    return this.database.merge(THEME_IMAGES.path, { images });
  }

  // ---- @public: agreed names that no screen asks for yet ----

  readonly hardcodedBackups: ThemeVariables = BUILT_IN_THEME;

  setVariable(name: string, value: string): void {
    document.documentElement.style.setProperty(name, value);
    document.body.style.removeProperty(name);
    this.setStatusbarColor();
  }
}
