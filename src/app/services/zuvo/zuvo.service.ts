import { Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';

import { environment } from '../../../environments/environment';
import { APP_LINK, type AppLinkRecord } from '../../../records/app-link';
import {
  type AppIndexRecord,
  appIndexPath,
  type BuildRecord,
  buildsPath,
  type BuildSubmission,
  type DisplayConfig,
  displayConfigPath,
  type Lesson,
  LESSONS,
  type Release,
  RELEASES,
  submissionsPath,
} from '../../../records/maker-app';
import type { Stored } from '../../../records/stored';
import { byIndex } from '../../../rules/by-index';
import { isLinkId } from '../../../rules/set-up';
import { Database } from '../database/database.service';
import { logged } from '../logged';
import { Library } from './library';

const APP_STORE = 'https://apps.apple.com';
const PLAY_STORE = 'https://play.google.com';

/** The app's link to its maker: its short addresses, its places in the stores, and the library of all apps. */
@Injectable({ providedIn: 'root' })
export class ZuvoService extends Library {
  appIndexObject: AppIndexRecord | null = null;
  appDisplayConfigObject: DisplayConfig | null = null;
  /** The app's short addresses. */
  links: AppLinkRecord[] = [];
  loadingLinks = true;
  /** One that the maker has made for the app. */
  private sharedLink: AppLinkRecord | null = null;
  appstoreLink: string | null = null;
  playstoreLink: string | null = null;
  /** The app's builds, newest first. */
  appPastBuilds: BuildRecord[] = [];

  lessons: Lesson[] = [];
  allLessonTags: string[] = [];
  allFolderTags: string[] = [];
  loadingLessons = true;
  /** Chosen on the list of lessons, shown by the player. */
  subjectLesson: Lesson | null = null;
  /** Newest first. */
  releases: Release[] = [];
  loadingReleases = true;
  subjectRelease: Release | null = null;

  constructor() {
    super();
    const connected = firstValueFrom(this.database.live(appIndexPath(this.appId))); // without a connection the others would fail for good
    void connected.then(() => Promise.all([this.getDetails(), this.getLinks()].map(logged)));
  }

  async getDetails(): Promise<void> {
    const { database, appId } = this;
    const index = async () => (this.appIndexObject = await database.read<AppIndexRecord>(appIndexPath(appId)));
    const builds = async () => (this.appPastBuilds = await database.readList<BuildRecord>(buildsPath(appId), { orderBy: ['-time'] }));
    await Promise.all([index(), builds(), this.readDisplayConfig()].map(logged));
  }

  async getLinks(): Promise<void> {
    this.links = await this.database.readList<AppLinkRecord>(APP_LINK.path, { where: [['uid', '==', this.appId]] });
    this.loadingLinks = false;
  }

  get link(): AppLinkRecord | null {
    return this.links.at(0) ?? null;
  }

  get zuvoraLink(): string | null {
    const link = this.sharedLink ?? this.link;
    return link && this.addressOf(link);
  }

  /** An address belongs to one of all the maker's apps. Asked of the server, never of this device's copy. */
  async isTaken(linkId: string | null): Promise<boolean> {
    return (await this.database.count(APP_LINK.path, { where: [['linkId', '==', linkId]] })) > 0;
  }

  /** Says what stood in the way. */
  async addLink(link: AppLinkRecord): Promise<'added' | 'taken' | 'refused'> {
    let taken = false;
    const add = async () => {
      if (!isLinkId(link.linkId)) throw new Error('A link takes letters, digits and dashes.');
      taken = await this.isTaken(link.linkId);
      if (!taken) await this.database.replace(`${APP_LINK.path}/${this.database.newId()}`, link);
    };
    if (!(await this.ui.report(this.ui.busy(add())))) return 'refused';
    if (!taken) {
      await logged(this.getLinks());
      return 'added';
    }
    await this.ui.presentAlert('Not Available', null, 'Your proposed link is already taken. Please try another.');
    return 'taken';
  }

  addressOf({ linkId }: AppLinkRecord): string {
    return `${environment.zuvoLinkDomain}/${linkId}`;
  }

  /** The store finds the app by its id, whatever name stands before it. */
  appstoreAddress(name: string, id: string): string {
    return `${APP_STORE}/au/app/${name}/id${id}?mt=8`;
  }

  /** Done when the app's places in the stores are known; fails when the maker does not tell them. */
  async awaitConfig(): Promise<void> {
    const config = await this.readDisplayConfig();
    if (!config) throw new Error('The maker has no display settings for this app.');
    const shared = await this.database.readList<AppLinkRecord>(APP_LINK.path, { where: [['appId', '==', config.appId]] });
    this.sharedLink = shared.at(0) ?? null;
  }

  private async readDisplayConfig(): Promise<DisplayConfig | null> {
    const found = await this.database.read<{ config?: DisplayConfig }>(displayConfigPath(this.appId));
    if (!found?.config) return null;
    const { appName, appstoreId, appId } = (this.appDisplayConfigObject = found.config);
    this.appstoreLink = appstoreId ? this.appstoreAddress(appName, appstoreId) : null;
    this.playstoreLink = `${PLAY_STORE}/store/apps/details?id=${appId}`;
    return found.config;
  }

  // ---- What the maker tells staff ----

  /** Read once, by the first page that shows them; after a failure the next visit tries again. */
  async getLessons(): Promise<void> {
    if (!this.loadingLessons) return;
    this.lessons = byIndex(await this.readWithIds<Lesson>(LESSONS));
    this.loadingLessons = false;
    this.allLessonTags = [...new Set(this.lessons.flatMap(({ tags }) => tags ?? []))];
    this.allFolderTags = [...new Set(this.lessons.flatMap(({ folder }) => folder || []))];
  }

  async getReleases(): Promise<void> {
    if (!this.loadingReleases) return;
    const releases = await this.readWithIds<Release>(RELEASES);
    this.releases = releases.sort((one, other) => +(other.releaseDate ?? 0) - +(one.releaseDate ?? 0));
    this.loadingReleases = false;
  }

  /** Some records hold an id of their own, under which it is stored that staff have learned them. */
  private async readWithIds<T extends Stored>(path: string): Promise<T[]> {
    const records = await this.database.readList<T & { documentId: string }>(path, { idIn: 'documentId' });
    return records.map((record) => ({ ...record, id: record.id || record.documentId }));
  }

  // ---- The app in the stores ----

  /** Asks the maker to build the apps for the stores. False when the maker does not know this app or the wish was refused. */
  async submitApp(): Promise<boolean> {
    this.appIndexObject ??= await this.database.read<AppIndexRecord>(appIndexPath(this.appId)).catch(() => null);
    const index = this.appIndexObject;
    if (!index) return false;
    index.submitted = true;
    const { email, uid } = index;
    const submission: BuildSubmission = { time: new Date(), message: 'its ready, build my app for ios & android', email, uid };
    const own = this.injector.get(Database);
    // The maker acts on the submission: without it the flag would only take the button away.
    const submit = async () => {
      await own.replace(`${submissionsPath(this.appId)}/${own.newId()}`, submission);
      await this.database.update(appIndexPath(this.appId), { submitted: true });
    };
    return (index.submitted = await this.ui.report(submit()));
  }
}
