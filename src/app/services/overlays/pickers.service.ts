import { inject, Injectable } from '@angular/core';

import type { Bookable, BookableItem } from '../../../records/bookable';
import type { Booking } from '../../../records/booking';
import type { MarkdownItem } from '../../../records/markdown-item';
import type { MediaItem, MediaKind } from '../../../records/media';
import type { PickedLink } from '../../../records/picked-link';
import type { SoundKey } from '../../../records/sounds';
import type { MenuEntry } from '../../../records/theme';
import { LONG_TEXT, Overlays } from './overlays.service';
import {
  bookingsCalendar,
  dateCalendar,
  iconSelector,
  linkEditor,
  mediaPreview,
  mediaSelector,
  ownPictures,
  pageSelector,
  soundSelector,
  textEditor,
} from './windows';

/** Lets people choose something in a modal. Every answer is null when nothing was chosen. */
@Injectable({ providedIn: 'root' })
export class Pickers {
  private readonly overlays = inject(Overlays);

  /** The address of a file in the business's library. */
  async media(type: MediaKind): Promise<string | null> {
    const picked = await this.overlays.openModal(mediaSelector, { type });
    return typeof picked?.data === 'string' ? picked.data || null : null;
  }

  /** A whole record of the library. */
  async mediaItem(type: MediaKind): Promise<MediaItem | null> {
    const picked = await this.overlays.openModal(mediaSelector, { type, mode: 'full' });
    return typeof picked?.data === 'object' ? picked.data : null;
  }

  /** The address of one of the user's own pictures. */
  async myImage(): Promise<string | null> {
    return (await this.overlays.openModal(ownPictures))?.data.url ?? null;
  }

  /** The name of an icon. */
  async icon(): Promise<string | null> {
    return (await this.overlays.openModal(iconSelector))?.data ?? null;
  }

  /** One of the sounds that come with the app. */
  async sound(): Promise<SoundKey | null> {
    return (await this.overlays.openModal(soundSelector))?.data ?? null;
  }

  /** Links to the app's own pages; the list may be empty. */
  async links(): Promise<PickedLink[] | null> {
    return (await this.overlays.openModal(pageSelector))?.data ?? null;
  }

  /** A link that staff write themselves. */
  async newLink(): Promise<MenuEntry | null> {
    return (await this.overlays.openModal(linkEditor, { mode: 'add' }))?.data ?? null;
  }

  /** Changes the link itself, and answers what shall become of it in its list. */
  editLink(page: MenuEntry, showSubpages: boolean) {
    return this.overlays.openModal(linkEditor, { mode: 'edit', page, showSubpages });
  }

  /** The address of one page; of several ticked ones the last counts. */
  async route(): Promise<string | null> {
    return (await this.links())?.at(-1)?.route ?? null;
  }

  /** A block of rich text: the given one after editing, or a new one. It comes back whole, with the fields that this editor does not show. */
  async editText(block?: MarkdownItem): Promise<MarkdownItem | null> {
    const edited = await this.overlays.openModal(textEditor, { block, basicMode: true }, LONG_TEXT);
    return edited?.data ?? null;
  }

  /** The period of a report, by the clocks of a zone: it ends with the last hour or day that was chosen. */
  async period(timezone: string): Promise<{ startTime: Date; endTime: Date } | null> {
    const picked = await this.overlays.openModal(dateCalendar, { timezone, mode: 'report' }, CALENDAR);
    return picked && 'startTime' in picked.data ? picked.data : null;
  }

  /** When something to come begins, by the clocks of a zone. The calendar shows it as long as it will take, in minutes. */
  async startTime(timezone: string, duration = 60): Promise<Date | null> {
    const picked = await this.overlays.openModal(dateCalendar, { timezone, duration }, CALENDAR);
    return picked && 'time' in picked.data ? picked.data.time : null;
  }

  /**
   * A free time for an appointment, which the server keeps for the customer for a moment. Who has a time finds it in the week that opens; staff
   * give a stored booking another one.
   */
  async appointment(
    bookable: Bookable,
    bookableItem: BookableItem,
    has?: Partial<Pick<Booking, 'id' | 'startTime'>>,
  ): Promise<Date | null> {
    const viewDateStarter = has?.startTime ? Math.max(+has.startTime, Date.now()) : undefined;
    const shown = { bookable, bookableItem, status: 'confirmed', selecting: true, moved: has?.id ?? undefined, viewDateStarter } as const;
    return (await this.overlays.openModal(bookingsCalendar, shown, CALENDAR))?.data.date ?? null;
  }

  /** Shows staff what takes the time of a calendar, and lets them block out more. */
  async showCalendar(bookable: Bookable): Promise<void> {
    await this.overlays.openModal(bookingsCalendar, { bookable }, CALENDAR);
  }

  /** Shows a record of the library, or whatever lies at an address. */
  async preview(media: MediaItem | string, { type = 'image', downloadable = false }: Preview = {}): Promise<void> {
    await this.overlays.openModal(mediaPreview, typeof media === 'string' ? { url: media, type } : { media, downloadable });
  }
}

interface Preview {
  type?: Exclude<MediaKind, 'file'>;
  downloadable?: boolean;
}

/** Calendars fill their window instead of following their content. */
const CALENDAR = { cssClass: 'modal-medium' };
