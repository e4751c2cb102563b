import { NgModule } from '@angular/core';

import { CardWalletModule } from '../card-wallet/card-wallet.module';
import { CardManagerWebPage } from './card-manager-web.page';

@NgModule({ declarations: [CardManagerWebPage], imports: [CardWalletModule] })
export class CardManagerWebPageModule {}
