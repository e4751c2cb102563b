import { Component, inject, Input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

import type { MenuEntry } from '../../../records/theme';
import { asLinkViewer, passesAudience } from '../../../rules/audience';
import { AuthService } from '../../services/auth/auth.service';
import { SignInService } from '../../services/firebase/sign-in.service';

/** The business's links in a side menu, as far as they are for this user. */
@Component({
  selector: 'app-menu-list',
  standalone: false,
  template: `
    <ion-list lines="inset">
      @for (entry of shown(entries); track entry) {
        <app-menu-row [entry]="entry" />
        @if (entry.dropdownOpen) {
          <div class="insetSideMenuItem">
            @for (inner of shown(entry.dropdownPages); track inner) {
              <app-menu-row [entry]="inner" />
            }
          </div>
        }
      }
    </ion-list>
  `,
})
export class MenuListComponent {
  private readonly auth = inject(AuthService);
  private readonly account = toSignal(inject(SignInService).account);
  @Input({ required: true }) entries!: MenuEntry[];

  /** Here somebody counts as signed in even before his record has arrived. */
  shown(entries: MenuEntry[] | undefined): MenuEntry[] {
    const viewer = { ...asLinkViewer(this.auth.viewer), signedIn: !!this.account() };
    return (entries ?? []).filter((entry) => passesAudience(entry, viewer));
  }
}
