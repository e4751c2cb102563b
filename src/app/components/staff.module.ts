import { NgModule } from '@angular/core';

import { AppExportDirective } from './app-export.directive';
import { AudienceComponent, NoneTextsComponent } from './audience/audience.component';
import { CodeEditorComponent } from './code-editor/code-editor.component';
import { ColourPickerComponent } from './colour-picker/colour-picker.component';
import { ComponentModule } from './component.module';
import { CustomerSearchComponent } from './customer-search/customer-search.component';
import { CtaListComponent } from './cta-list/cta-list.component';
import { EntriesComponent, EntryRowComponent } from './entries/entries.component';
import { FolderFilterComponent } from './folder-filter/folder-filter.component';
import { FormModule } from './form.module';
import { GroupEditorComponent } from './group-editor/group-editor.component';
import { EditorComponent } from './record-editor/editor.component';
import { RecordListComponent, RecordRowComponent } from './record-list/record-list.component';
import { ChoiceSearchComponent } from './rows/choice-search';
import {
  AreaRowComponent,
  MultiRowComponent,
  NumberRowComponent,
  SelectRowComponent,
  TextRowComponent,
  ToggleRowComponent,
} from './rows/input-rows';
import { ControlTilesComponent } from './control-tiles/control-tiles.component';
import { CsvTableComponent } from './csv-table/csv-table.component';
import { PeriodComponent } from './period-report/period-report';
import { SalesCsvComponent } from './sales-report/sales-csv.component';
import { SalesReportComponent } from './sales-report/sales-report.component';
import { AdvanceOptionComponent } from './status-desk/advance-option.component';
import { StatusDeskComponent } from './status-desk/status-desk.component';
import { ContainerRowComponent, JoinedGroupRowComponent } from './rows/container-rows';
import { LinkListComponent } from './link-list/link-list.component';
import { NewOrExistingRowComponent } from './rows/new-or-existing-row';
import { QuickRewardsComponent } from './quick-rewards/quick-rewards.component';
import { ChartLinksComponent } from './chart-links/chart-links.component';
import {
  IconRowComponent,
  PictureRowComponent,
  RouteRowComponent,
  PictureOrIconRowsComponent,
  SoundRowComponent,
} from './rows/picker-rows';
import { StampRowsComponent, TaxRowComponent } from './rows/sale-rows';
import { SecretRowComponent } from './rows/secret-row';
import { StartRowsComponent } from './rows/start-rows';
import { TimeRowsModule } from './rows/time-rows';
import { WarningRowComponent } from './rows/warning-row';
import { SectionComponent } from './section/section.component';
import { SegmentFilterComponent } from './segment-filter/segment-filter.component';
import { StaffPageComponent } from './staff-page/staff-page.component';
import { StatusListComponent } from './status-list/status-list.component';
import { WeekdaysComponent } from './weekdays.component';

const parts = [
  ControlTilesComponent,
  StatusDeskComponent,
  AdvanceOptionComponent,
  PeriodComponent,
  CsvTableComponent,
  SalesReportComponent,
  SalesCsvComponent,
  AppExportDirective,
  StaffPageComponent,
  EditorComponent,
  GroupEditorComponent,
  RecordListComponent,
  RecordRowComponent,
  SectionComponent,
  SegmentFilterComponent,
  EntriesComponent,
  EntryRowComponent,
  LinkListComponent,
  CtaListComponent,
  TextRowComponent,
  AreaRowComponent,
  NumberRowComponent,
  ToggleRowComponent,
  SelectRowComponent,
  MultiRowComponent,
  ChoiceSearchComponent,
  NewOrExistingRowComponent,
  ContainerRowComponent,
  JoinedGroupRowComponent,
  QuickRewardsComponent,
  TaxRowComponent,
  StampRowsComponent,
  StartRowsComponent,
  WeekdaysComponent,
  PictureRowComponent,
  IconRowComponent,
  PictureOrIconRowsComponent,
  RouteRowComponent,
  SoundRowComponent,
  WarningRowComponent,
  SecretRowComponent,
  ChartLinksComponent,
  FolderFilterComponent,
  CustomerSearchComponent,
  StatusListComponent,
  AudienceComponent,
  NoneTextsComponent,
  CodeEditorComponent,
  ColourPickerComponent,
];

/** What staff screens are made of; customers never load it. Modules of staff screens take this one. */
@NgModule({
  declarations: parts,
  imports: [ComponentModule, FormModule, TimeRowsModule],
  exports: [ComponentModule, FormModule, TimeRowsModule, ...parts],
})
export class StaffModule {}
