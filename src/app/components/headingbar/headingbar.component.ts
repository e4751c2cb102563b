import { Component, EventEmitter, inject, Input, Output } from '@angular/core';

import type { MenuEntry } from '../../../records/theme';
import { pageAddress } from '../../services/page-address';
import { ThemeService } from '../../services/theme/theme.service';

/** Names the page. One that stands in a side menu is called as it is there, unless what it shows has a name of its own. */
@Component({
  selector: 'app-headingbar',
  standalone: false,
  template: `
    @let entry = page;
    @let text = name || (entry ? entry.title : heading);
    @if (!theme.hideHeadingbar && !entry?.hideHeadingbar) {
      <div class="headingbar">
        <div class="headingcontainer" aria-level="1" [attr.role]="text ? 'heading' : null">
          <!-- What is still being read has no name yet; the bar keeps its height. -->
          <ion-button class="heading" size="small" [style.visibility]="text ? null : 'hidden'" (click)="emit()">
            <ion-icon slot="start" [name]="entry ? entry.icon : icon" />
            <span>{{ text | titlecase }}</span>
          </ion-button>
        </div>
      </div>
    }
  `,
})
export class HeadingbarComponent {
  readonly theme = inject(ThemeService);
  @Input() icon = 'information-circle';
  @Input() heading = 'Learn More';
  @Input() name: string | null = null;
  @Output() readonly utilityPress = new EventEmitter<'clicked'>();
  private readonly address = pageAddress();

  get page(): MenuEntry | undefined {
    return this.theme.returnPageFromFeaturesArray(this.address());
  }

  emit(): void {
    this.utilityPress.emit('clicked');
  }
}
