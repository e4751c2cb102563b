import { NgModule } from '@angular/core';
import { IonRange } from '@ionic/angular/ion-range';

import { ComponentModule } from '../component.module';
import { FormModule } from '../form.module';
import { AnswerFieldComponent } from './answer-field.component';
import { FormItemComponent } from './form-item.component';
import { FormSheetComponent } from './form-sheet.component';

const parts = [AnswerFieldComponent, FormItemComponent, FormSheetComponent];

/** What forms are filled with: `<app-form-sheet>` is a whole form, `<app-form-item>` one question, `<app-answer-field>` its field alone. */
@NgModule({ declarations: parts, imports: [ComponentModule, FormModule, IonRange], exports: [ComponentModule, ...parts] })
export class FillingModule {}
