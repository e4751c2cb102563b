import { Component, computed, inject, input, NgModule, signal, type Signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { type Channels, READY_CHANNELS, type ReadyChannels } from '../../../records/channels';
import { Database } from '../../services/database/database.service';
import { ComponentModule } from '../component.module';

const NONE: ReadyChannels = { emailSetUp: false, smsSetUp: false, email: false, sms: false };

/** What the business has set up, live as long as the page lives. */
export function readyChannels(): Signal<ReadyChannels> {
  const ready = signal(NONE);
  inject(Database)
    .live<ReadyChannels>(READY_CHANNELS)
    .pipe(takeUntilDestroyed())
    .subscribe((found) => ready.set({ ...NONE, ...found }));
  return ready;
}

/** The ways in which a message goes out, each a chip that is on or off. */
@Component({
  selector: 'app-channels',
  standalone: false,
  template: `
    @let channels = record();
    @for (way of offered(); track way.channel) {
      @let on = channels[way.channel];
      <ion-chip role="button" [attr.aria-pressed]="on" [outline]="!on" (click)="channels[way.channel] = !on">
        <ion-icon [name]="on ? 'checkmark-circle' : way.icon" /><ion-label>{{ way.label }}</ion-label>
      </ion-chip>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
      padding-block: 8px;
    }
  `,
})
export class ChannelsComponent {
  readonly record = input.required<Channels>();
  readonly ready = input.required<ReadyChannels>();
  /** What text messages are called. */
  readonly sms = input('Text');
  readonly offered = computed(() => {
    const ready = this.ready();
    const ways: { channel: keyof Channels; label: string; icon: string }[] = [{ channel: 'push', label: 'Push', icon: 'notifications' }];
    if (ready.email) ways.push({ channel: 'email', label: 'Email', icon: 'mail' });
    if (ready.sms) ways.push({ channel: 'sms', label: this.sms(), icon: 'text' });
    return ways;
  });
}

@NgModule({ declarations: [ChannelsComponent], imports: [ComponentModule], exports: [ChannelsComponent] })
export class ChannelsModule {}
