import { Component, inject } from '@angular/core';

import type { SoundKey } from '../../../records/sounds';
import { modalResult } from '../../services/overlays/modal-result';
import { SmartAudioService } from '../../services/smartAudio/smartAudio.service';

/** Staff listen to the sounds that come with the app, and choose one. */
@Component({
  standalone: false,
  template: `
    <app-modal-page title="Sound Selector" [result]="result">
      <div class="column">
        <div class="panel">
          @for (sound of audio.sounds; track sound.key) {
            <ion-item>
              <ion-button slot="start" icon="play" [attr.aria-label]="'Play ' + sound.key" (click)="audio.play(sound.key)" />
              <ion-label>{{ sound.key }}</ion-label>
              <ion-button slot="end" fill="outline" (click)="result.close('selected', sound.key)">Select</ion-button>
            </ion-item>
          }
        </div>
      </div>
    </app-modal-page>
  `,
})
export class SoundSelectorPage {
  readonly audio = inject(SmartAudioService);
  readonly result = modalResult<SoundKey, 'selected'>();
}
