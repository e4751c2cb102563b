import { CommonModule } from '@angular/common';
import { NgModule } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import {
  IonApp, IonAvatar, IonBackButton, IonBadge, IonButton, IonButtons, IonCard, IonCardContent, IonCardHeader, IonCardSubtitle,
  IonCardTitle, IonCheckbox, IonChip, IonCol, IonContent, IonFab, IonFabButton, IonFabList, IonFooter, IonGrid, IonHeader, IonIcon,
  IonInfiniteScroll, IonInfiniteScrollContent, IonInput, IonItem, IonItemDivider, IonItemGroup, IonItemOption, IonItemOptions, IonItemSliding,
  IonLabel, IonList, IonListHeader, IonMenu, IonMenuButton, IonMenuToggle, IonNote, IonProgressBar, IonRadio, IonRadioGroup,
  IonReorder, IonReorderGroup, IonRouterLink, IonRouterLinkWithHref, IonRouterOutlet, IonRow, IonSearchbar,
  IonSegment, IonSegmentButton, IonSelect, IonSelectOption, IonSpinner, IonSplitPane, IonTabBar, IonTabButton, IonText,
  IonTextarea, IonThumbnail, IonTitle, IonToggle, IonToolbar,
} from '@ionic/angular'; // prettier-ignore

import { IconButtonDirective } from './icon-button.directive';
import { OneLookDirective } from './one-look.directive';
import { PlainIconDirective } from './plain-icon.directive';

const parts = [
  CommonModule, FormsModule, RouterModule,
  IonApp, IonAvatar, IonBackButton, IonBadge, IonButton, IonButtons, IonCard, IonCardContent, IonCardHeader, IonCardSubtitle,
  IonCardTitle, IonCheckbox, IonChip, IonCol, IonContent, IonFab, IonFabButton, IonFabList, IonFooter, IonGrid, IonHeader, IonIcon,
  IonInfiniteScroll, IonInfiniteScrollContent, IonInput, IonItem, IonItemDivider, IonItemGroup, IonItemOption, IonItemOptions, IonItemSliding,
  IonLabel, IonList, IonListHeader, IonMenu, IonMenuButton, IonMenuToggle, IonNote, IonProgressBar, IonRadio, IonRadioGroup,
  IonReorder, IonReorderGroup, IonRouterLink, IonRouterLinkWithHref, IonRouterOutlet, IonRow, IonSearchbar,
  IonSegment, IonSegmentButton, IonSelect, IonSelectOption, IonSpinner, IonSplitPane, IonTabBar, IonTabButton, IonText,
  IonTextarea, IonThumbnail, IonTitle, IonToggle, IonToolbar,
]; // prettier-ignore

/**
 * The UI kit's elements with Angular's everyday directives: every module with a template takes this one. It loads with the app, so a page
 * that needs a heavy, rare element, such as `IonDatetime`, `IonRange` or `IonRefresher`, imports that one itself.
 */
@NgModule({
  declarations: [IconButtonDirective, OneLookDirective, PlainIconDirective],
  imports: parts,
  exports: [...parts, IconButtonDirective, OneLookDirective, PlainIconDirective],
})
export class UiModule {}
