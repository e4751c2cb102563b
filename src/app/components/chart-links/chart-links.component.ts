import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import { hasPage } from '../../services/has-page';
import { STAYS } from '../../services/unsaved/unsaved.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** The charts that a record offers its customers, as links that staff make with the chart creator and paste here. */
@Component({
  selector: 'app-chart-links',
  standalone: false,
  template: `
    @let links = record().analysisUrls;
    <app-section title="Analysis" [folds]="true" [(open)]="open">
      @if (hasCreator && record().id) {
        <ion-button end icon="image" aria-label="Chart creator" (click)="toChartCreator()" />
      }
      <ion-button end icon="add-circle" aria-label="Add chart link" (click)="addAnalysis()" />
      <app-sortable [list]="links">
        @for (link of links; track $index) {
          @let texts = ui.returnHeadingMessageFromQueryParams(link, 200);
          <ion-item>
            <ion-label>
              <h2>{{ texts.heading }}</h2>
              <p>{{ texts.message }}</p>
            </ion-label>
            <ion-button slot="end" icon="trash" aria-label="Delete chart link" (click)="links.splice($index, 1)" />
            <ion-reorder slot="end" />
          </ion-item>
        } @empty {
          <ion-item lines="none"><ion-label>None</ion-label></ion-item>
        }
      </app-sortable>
    </app-section>
  `,
  styles: ':host { display: contents; }', // the section itself is the part of the page's layout
})
export class ChartLinksComponent {
  readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);
  open = false;
  readonly hasCreator = hasPage('chart-creator');
  readonly kind = input.required<'form' | 'note' | 'sequence'>();
  readonly record = input.required<{ id: string | null; name: string | null; analysisUrls: string[] }>();

  async addAnalysis(): Promise<void> {
    const link = await this.ui.addAnalysis();
    if (!link) return;
    this.record().analysisUrls.push(link);
    this.open = true;
  }

  toChartCreator(): void {
    const { id, name } = this.record();
    const queryParams = { datasetId: id, datasetName: name, datasetType: this.kind(), simpleMode: 'true' };
    void this.nav.navigateForward('/chart-creator', { queryParams, info: STAYS });
  }
}
