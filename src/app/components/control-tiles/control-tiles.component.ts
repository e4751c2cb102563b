import { Component, input } from '@angular/core';
import type { Params } from '@angular/router';

export interface Tile {
  name: string;
  icon: string;
  route: string;
  queryParams: Params;
}

/** Tiles, each leading to a staff screen. Buttons of the page's own stand behind them, with the class `staffCard`. */
@Component({
  selector: 'app-control-tiles',
  standalone: false,
  host: { class: 'tiles' },
  template: `
    @for (tile of rows().flat(); track $index) {
      <a class="staffCard" [routerLink]="tile.route" [queryParams]="tile.queryParams">
        <ion-icon [name]="tile.icon" /><span>{{ tile.name }}</span>
      </a>
    }
    <ng-content />
  `,
})
export class ControlTilesComponent {
  readonly rows = input.required<readonly (readonly Tile[])[]>();
}
