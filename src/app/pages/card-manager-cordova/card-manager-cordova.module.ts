import { FormModule } from '../../components/form.module';
import { NgModule } from '@angular/core';
import { IonDatetime } from '@ionic/angular/ion-datetime';

import { CardWalletModule } from '../card-wallet/card-wallet.module';
import { CardManagerCordovaPage } from './card-manager-cordova.page';

@NgModule({ declarations: [CardManagerCordovaPage], imports: [FormModule, CardWalletModule, IonDatetime] })
export class CardManagerCordovaPageModule {}
