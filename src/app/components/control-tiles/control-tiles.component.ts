import { Component, input } from '@angular/core';
import type { Params } from '@angular/router';

export interface Tile {
  name: string;
  icon: string;
  route: string;
  queryParams: Params;
}

/** Tiles, each leading to a staff screen. Below them stand rows of the page's own, whose buttons have the class `staffCard`. */
@Component({
  selector: 'app-control-tiles',
  standalone: false,
  host: { class: 'tiles' },
  template: `
    @for (row of rows(); track $index) {
      @if (row.length) {
        <div>
          @for (tile of row; track tile) {
            <a class="staffCard" [routerLink]="tile.route" [queryParams]="tile.queryParams">
              <ion-icon [name]="tile.icon" /><span>{{ tile.name }}</span>
            </a>
          }
        </div>
      }
    }
    <ng-content />
  `,
})
export class ControlTilesComponent {
  readonly rows = input.required<readonly (readonly Tile[])[]>();
}
