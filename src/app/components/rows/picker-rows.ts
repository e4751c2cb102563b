import { Component, inject, input, model } from '@angular/core';

import type { SoundKey } from '../../../records/sounds';
import { Pickers } from '../../services/overlays/pickers.service';

/** A picture of the business's library, by its address. */
@Component({
  selector: 'app-picture-row',
  standalone: false,
  template: `
    <ion-item>
      @if (value(); as url) {
        <ion-thumbnail slot="start"><img alt="" [src]="url" /></ion-thumbnail>
      }
      <ion-label>{{ label() }}</ion-label>
      <ng-content select="[end]" />
      @if (value()) {
        <ion-button slot="end" icon="trash" [attr.aria-label]="'Remove ' + label()" (click)="value.set(null)" />
      }
      <ion-button slot="end" icon="images" [attr.aria-label]="'Choose ' + label()" (click)="pick()" />
    </ion-item>
  `,
})
export class PictureRowComponent {
  private readonly pickers = inject(Pickers);
  readonly label = input('Image');
  readonly value = model.required<string | null>();

  async pick(): Promise<void> {
    this.value.set((await this.pickers.media('image')) ?? this.value());
  }
}

/** An icon, by its name. */
@Component({
  selector: 'app-icon-row',
  standalone: false,
  template: `
    <ion-item>
      @if (value(); as icon) {
        <ion-icon slot="start" [name]="icon" />
      }
      <ion-label>{{ label() }}</ion-label>
      @if (value()) {
        <ion-button slot="end" icon="trash" [attr.aria-label]="'Remove ' + label()" (click)="value.set(null)" />
      }
      <ion-button slot="end" icon="apps" [attr.aria-label]="'Choose ' + label()" (click)="pick()" />
    </ion-item>
  `,
})
export class IconRowComponent {
  private readonly pickers = inject(Pickers);
  readonly label = input('Icon');
  readonly value = model.required<string | null>();

  async pick(): Promise<void> {
    this.value.set((await this.pickers.icon()) ?? this.value());
  }
}

/** What stands before a record in lists: a picture or an icon, not both. */
@Component({
  selector: 'app-picture-or-icon-rows',
  standalone: false,
  styles: ':host { display: contents; }',
  template: `
    @if (!icon()) {
      <app-picture-row [(value)]="picture" />
    }
    @if (!picture()) {
      <app-icon-row [(value)]="icon" />
    }
  `,
})
export class PictureOrIconRowsComponent {
  readonly picture = model.required<string | null>();
  readonly icon = model.required<string | null>();
}

/** One of the sounds that come with the app. */
@Component({
  selector: 'app-sound-row',
  standalone: false,
  template: `
    <ion-item>
      <ion-label>{{ label() }}</ion-label>
      @if (value(); as sound) {
        <ion-button slot="end" fill="outline" [attr.aria-label]="'Remove ' + label()" (click)="value.set(null)"
          ><ion-icon slot="start" name="trash" />{{ sound }}</ion-button
        >
      } @else {
        <ion-button slot="end" icon="musical-notes" [attr.aria-label]="'Choose ' + label()" (click)="pick()" />
      }
    </ion-item>
  `,
})
export class SoundRowComponent {
  private readonly pickers = inject(Pickers);
  readonly label = input.required<string>();
  readonly value = model.required<SoundKey | null>();

  async pick(): Promise<void> {
    this.value.set((await this.pickers.sound()) ?? this.value());
  }
}

/** The address of a page: typed, or chosen among the app's own. */
@Component({
  selector: 'app-route-row',
  standalone: false,
  template: `
    <app-text-row [label]="label()" [placeholder]="placeholder()" [(value)]="value">
      @if (value()) {
        <ion-button end slot="end" icon="trash" [attr.aria-label]="'Remove ' + label()" (click)="value.set(null)" />
      } @else {
        <ion-button end slot="end" icon="add-circle" [attr.aria-label]="'Choose ' + label()" (click)="pick()" />
      }
    </app-text-row>
  `,
})
export class RouteRowComponent {
  private readonly pickers = inject(Pickers);
  readonly label = input('Route');
  readonly placeholder = input('/');
  readonly value = model.required<string | null>();

  async pick(): Promise<void> {
    this.value.set((await this.pickers.route()) ?? this.value());
  }
}
