import { NgModule } from '@angular/core';

import { FillingModule } from '../../components/filling/filling.module';
import { FormManagerPreviewPage } from './form-manager-preview.page';

@NgModule({ declarations: [FormManagerPreviewPage], imports: [FillingModule] })
export class FormManagerPreviewPageModule {}
