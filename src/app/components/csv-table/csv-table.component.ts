import { Component, input, OnInit } from '@angular/core';

import { type Cell, cellText, csv } from '../../../rules/csv';
import type { ModalResult } from '../../services/overlays/modal-result';

/** Rows that can be changed before they are saved as a file. */
@Component({
  selector: 'app-csv-table',
  standalone: false,
  host: { class: 'ion-page' },
  template: `
    <app-modal-page title="Csv" [result]="result()">
      <ion-button end icon="download" aria-label="Download" (click)="download()" />
      <div class="sheet">
        <app-long-list>
          <table>
            <tr>
              @for (title of titles; track $index) {
                <th><input [attr.aria-label]="'Title of column ' + ($index + 1)" [(ngModel)]="titles[$index]" /></th>
              }
            </tr>
            @for (row of cells | inSteps; track row) {
              <tr>
                @for (cell of row; track $index) {
                  <td><input [attr.aria-label]="titles[$index]" [ngModel]="text(cell)" (ngModelChange)="row[$index] = $event" /></td>
                }
              </tr>
            }
          </table>
        </app-long-list>
      </div>
    </app-modal-page>
  `,
  styles: `
    .sheet {
      overflow: auto;
      padding: 12px;
      height: 100%;
      box-sizing: border-box;
    }
    table {
      border-collapse: collapse;
      background: #fff;
    }
    td,
    th {
      border: 1px solid var(--line);
      padding: 0;
    }
    input {
      width: 150px;
      border: 0;
      padding: 8px;
      font-size: 14px;
      background: none;
      color: inherit;
    }
    th input {
      font-weight: 600;
    }
  `,
})
export class CsvTableComponent implements OnInit {
  readonly header = input.required<readonly string[]>();
  readonly rows = input.required<readonly (readonly Cell[])[]>();
  readonly result = input.required<ModalResult<never, string>>();
  readonly file = input('newdata.csv');
  titles: string[] = [];
  cells: Cell[][] = [];
  readonly text = cellText;

  ngOnInit(): void {
    this.titles = [...this.header()];
    this.cells = this.rows().map((row) => [...row]);
  }

  download(): void {
    const link = document.createElement('a');
    link.href = URL.createObjectURL(new Blob([csv(this.titles, this.cells)], { type: 'text/csv' }));
    link.download = this.file();
    link.click();
    setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
  }
}
