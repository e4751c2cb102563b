import { NgModule } from '@angular/core';
import { IonDatetime } from '@ionic/angular';

import { CardWalletModule } from '../card-wallet/card-wallet.module';
import { CardManagerCordovaPage } from './card-manager-cordova.page';

@NgModule({ declarations: [CardManagerCordovaPage], imports: [CardWalletModule, IonDatetime] })
export class CardManagerCordovaPageModule {}
