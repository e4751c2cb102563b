import { Component, inject, input } from '@angular/core';
import { type Params, Router } from '@angular/router';

import { AuthService } from '../../services/auth/auth.service';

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
            @if (opens(tile)) {
              <a class="staffCard" [routerLink]="tile.route" [queryParams]="tile.queryParams">
                <ion-icon [name]="tile.icon" /><span>{{ tile.name }}</span>
              </a>
            }
          }
        </div>
      }
    }
    <ng-content />
  `,
})
export class ControlTilesComponent {
  private readonly auth = inject(AuthService);
  private readonly pages = inject(Router).config;
  readonly rows = input.required<readonly (readonly Tile[])[]>();

  /** Some pages are for managers alone: to other staff their tiles would do nothing. */
  opens({ route }: Tile): boolean {
    const page = this.pages.find(({ path }) => `/${path}` === route);
    return page?.data?.['access'] !== 'manager' || this.auth.manager || this.auth.director;
  }
}
