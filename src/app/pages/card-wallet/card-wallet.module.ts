import { NgModule } from '@angular/core';

import { ComponentModule } from '../../components/component.module';
import { CardWalletComponent } from './card-wallet.component';

@NgModule({ declarations: [CardWalletComponent], imports: [ComponentModule], exports: [ComponentModule, CardWalletComponent] })
export class CardWalletModule {}
