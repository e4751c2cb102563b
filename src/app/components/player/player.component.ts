import { Component, computed, CUSTOM_ELEMENTS_SCHEMA, input, signal } from '@angular/core';

/** Plays a video or a sound. Its controls are fetched with the first player. */
@Component({
  selector: 'app-player',
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  template: `
    @if (kind() === 'video') {
      <media-controller>
        <video #media slot="media" preload="auto" playsinline [src]="url()" (timeupdate)="played.set(media.currentTime)"></video>
        <media-loading-indicator slot="centered-chrome" />
        <media-play-button slot="centered-chrome" class="large" />
        <media-control-bar><media-time-range /></media-control-bar>
        <media-control-bar>
          <media-play-button />
          <media-playback-rate-button />
          <media-text-display>{{ clock() }}</media-text-display>
          <span></span>
          <media-mute-button />
          <media-volume-range />
          <media-fullscreen-button />
        </media-control-bar>
      </media-controller>
    } @else {
      <media-controller audio>
        <audio #media slot="media" preload="auto" [src]="url()" (timeupdate)="played.set(media.currentTime)"></audio>
        <media-control-bar>
          <media-play-button />
          <media-playback-rate-button />
          <media-text-display>{{ clock() }}</media-text-display>
          <media-time-range />
          <media-mute-button />
          <media-volume-range />
        </media-control-bar>
      </media-controller>
    }
  `,
  styles: `
    media-controller {
      display: block;
      width: 100%;
    }
    video {
      width: 100%;
      max-height: 75vh;
    }
    :fullscreen > video {
      max-height: none;
    }
    media-controller[audio] media-control-bar {
      width: 100%;
      height: 50px;
    }
    span {
      flex: 1;
      background: var(--media-control-background, rgb(20 20 30 / 70%));
    }
    media-loading-indicator {
      position: absolute;
    }
    .large {
      --media-button-icon-height: 48px;
      --media-control-padding: 12px;
      border-radius: 50%;
    }
  `,
})
export class PlayerComponent {
  readonly url = input.required<string>();
  readonly kind = input.required<'video' | 'audio'>();
  /** In seconds. */
  readonly played = signal(0);
  /** As "mm:ss". */
  readonly clock = computed(() => [this.played() / 60, this.played() % 60].map((part) => `${Math.trunc(part)}`.padStart(2, '0')).join(':'));

  constructor() {
    void this.loadControls();
  }

  private async loadControls(): Promise<void> {
    const { addTranslation } = await import('media-chrome/utils/i18n');
    addTranslation('en', { 'Playback rate {playbackRate}': 'Playback rate {playbackRate}x' }); // as it is written on the button
    await import('media-chrome');
  }
}
