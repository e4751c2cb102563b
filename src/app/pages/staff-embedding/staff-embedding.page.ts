/*
 * Waits for the configuration, then makes the code of each badge once and keeps it by position,
 * while the badges themselves are worked out anew at each read. Position ties the two together:
 * the code at index 1 belongs to the second badge. Copying and opening a link are handed to the
 * device services.
 */
import { Component, inject } from '@angular/core';

import { badgeCode } from '../../../rules/badge-code';
import { CopiesService } from '../../services/device/copies.service';
import { Device } from '../../services/device/device.service';
import { logged } from '../../services/logged';
import { ZuvoService } from '../../services/zuvo/zuvo.service';

/** Badges that lead from the business's website to its app, with the code that puts them there. */
@Component({
  standalone: false,
  templateUrl: './staff-embedding.page.html',
  styles: `
    .cards {
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 208px), 1fr));
    }
    .panel {
      display: grid;
      gap: 12px;
      justify-items: center;
      padding: 20px 16px;
    }
    .badge {
      padding: 0;
      background: none;
      cursor: pointer;
      &:disabled {
        opacity: 0.5;
        cursor: default;
      }
      img {
        display: block;
        height: 56px;
      }
    }
    app-code-editor {
      width: 100%;
      border: 1px solid var(--line);
    }
  `,
})
export class StaffEmbeddingPage {
  private readonly zuvo = inject(ZuvoService);
  private readonly copies = inject(CopiesService);
  private readonly device = inject(Device);
  showCode = false;
  /**
   * Empty until the build is through; afterwards in the same order as the badges.
   */
  private codes: string[] = [];

  constructor() {
    // A constructor cannot wait, so the page can be shown before there is any code.
    void logged(this.build());
  }

  private async build(): Promise<void> {
    // The codes are made once from the links, so links read before the configuration is there
    // would stay in them.
    await this.zuvo.awaitConfig();
    this.codes = this.badges.map(({ link, image }) => badgeCode(link, image));
  }

  get badges() {
    const { appstoreLink, playstoreLink, zuvoraLink } = this.zuvo;
    // The address has to be absolute: the code stands on another website, where a relative path
    // would be looked up on that site.
    const image = (name: string) => new URL(`assets/badges/${name}.svg`, document.baseURI).href;
    return [
      { title: 'Appstore', link: appstoreLink, image: image('app-store') },
      { title: 'Playstore', link: playstoreLink, image: image('play-store') },
      { title: 'Applink', link: zuvoraLink, image: image('web-app') },
    ];
  }

  /** As it was when the page was opened. */
  codeOf(place: number): string {
    // A place that has no code yet gives an empty text rather than undefined.
    return this.codes[place] ?? '';
  }

  /**
   * Badges without code are dropped before joining, so they leave no blank gaps.
   */
  get allHtml(): string {
    return this.codes.filter(Boolean).join('\n\n');
  }

  launch(link: string | null): void {
    if (link) void this.device.openWindow(link);
  }

  copy(code: string, title: string): Promise<void> {
    return this.copies.copyAndTell(code, `${title} code`);
  }
}
