import { inject, Injectable } from '@angular/core';
import { Platform } from '@ionic/angular/platform';

import { type SoundKey, SOUNDS } from '../../../records/sounds';
import { Device } from '../device/device.service';

const SILENCE = 'data:audio/wav;base64,UklGRiYAAABXQVZFZm10IBAAAAABAAEAQB8AAIA+AAACABAAZGF0YQIAAAAAAA==';

/** Plays the sounds that come with the app. They are fetched with its first use, so that later ones come without delay. */
@Injectable({ providedIn: 'root' })
export class SmartAudioService {
  private readonly device = inject(Device);

  readonly soundsAvailable = SOUNDS;
  /** Those that can be played. */
  sounds: { key: SoundKey; asset: string }[] = [];
  /** One for all: a new sound takes the place of the one before. */
  readonly audioPlayer = new Audio();
  /** What a browser has fetched, by its sound. */
  private readonly fetched = new Map<SoundKey, string>();
  readonly ready = inject(Platform)
    .ready()
    .then(() => this.preloadAll());

  get isNative(): boolean {
    return this.device.isPhone;
  }

  preloadAll(): void {
    for (const { key, path } of this.soundsAvailable) this.preload(key, path);
  }

  preload(key: SoundKey, asset: string): void {
    if (this.sounds.some((sound) => sound.key === key)) return;
    this.sounds.push({ key, asset });
    if (this.isNative) void this.onPhone((player) => player.preload({ assetId: key, assetPath: `public/${asset}`, audioChannelNum: 1 }));
    else void this.fetch(key, asset);
  }

  /** False for a sound that is not there. Whether it is heard nobody knows: a browser is silent until its user has touched the page. */
  play(key: SoundKey): boolean {
    const sound = this.sounds.find((sound) => sound.key === key);
    if (!sound) return false;
    if (this.isNative) void this.onPhone((player) => player.play({ assetId: key }));
    else this.playInBrowser(this.fetched.get(key) ?? sound.asset);
    return true;
  }

  /** To be called while a tap is answered: some browsers let a page sound by itself only after it has played something at a tap. */
  allowSounds(): void {
    if (!this.isNative) this.playInBrowser(SILENCE);
  }

  private async fetch(key: SoundKey, asset: string): Promise<void> {
    const answer = await fetch(asset).catch(() => null); // it is fetched again when it is played
    if (answer?.ok) this.fetched.set(key, URL.createObjectURL(await answer.blob()));
  }

  private playInBrowser(source: string): void {
    this.audioPlayer.src = source;
    void this.audioPlayer.play()?.catch(() => {});
  }

  private async onPhone(work: (player: typeof import('@capacitor-community/native-audio').NativeAudio) => Promise<void>): Promise<void> {
    try {
      await work((await import('@capacitor-community/native-audio')).NativeAudio);
    } catch (error) {
      console.error('play error', error);
    }
  }

  // ---- @public: agreed names that no screen asks for yet ----

  getSounds(): { key: SoundKey; asset: string }[] {
    return this.sounds;
  }
}
