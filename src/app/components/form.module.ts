import { NgModule } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonReorder } from '@ionic/angular/ion-reorder';
import { IonReorderGroup } from '@ionic/angular/ion-reorder-group';
import { IonItemDivider } from '@ionic/angular/ion-item-divider';

import { OwnWordsDirective } from './own-words.directive';
import { ReorderHandleDirective, ReorderKeysDirective } from './sortable/reorder-keys.directive';
import { SortableComponent } from './sortable/sortable.component';

const parts = [
  IonInput,
  IonTextarea,
  IonSelect,
  IonSelectOption,
  IonToggle,
  IonCheckbox,
  IonSearchbar,
  IonReorder,
  IonReorderGroup,
  IonItemDivider,
];

const own = [OwnWordsDirective, ReorderHandleDirective, ReorderKeysDirective, SortableComponent];

/** What people type, choose and arrange with: heavy elements that the first screen does without. */
@NgModule({ declarations: own, imports: parts, exports: [...parts, ...own] })
export class FormModule {}
