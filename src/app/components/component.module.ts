import { NgModule } from '@angular/core';

import { CardListComponent, NoticeCardComponent, RecordCardComponent } from './cards/cards.component';
import { ContentComponent } from './content/content.component';
import { CtaButtonsComponent } from './cta-buttons/cta-buttons.component';
import { CustomPageComponent } from './custom-page/custom-page.component';
import { CustomerPageComponent } from './customer-page/customer-page.component';
import { EntryButtonsComponent } from './entry-buttons/entry-buttons.component';
import { GlanceComponent } from './glance/glance.component';
import { GroupListComponent } from './group-list/group-list.component';
import { HeadingbarComponent } from './headingbar/headingbar.component';
import { FaceComponent } from './face/face.component';
import { SwipeOptionComponent } from './swipe-option/swipe-option.component';
import { LoadingComponent } from './loading.component';
import { ShowMoreComponent } from './latest/show-more.component';
import { InStepsPipe, LongListComponent } from './long-list/long-list.component';
import { MapComponent } from './map/map.component';
import { MenusSwitchComponent } from './menus-switch.component';
import { ModalPageComponent } from './modal-page/modal-page.component';
import { NavbarComponent } from './navbar/navbar.component';
import { PersonRowComponent } from './person-row/person-row.component';
import { NotFoundComponent } from './not-found/not-found.component';
import { PlainTitleDirective } from './plain-title.directive';
import { PressableDirective } from './pressable.directive';
import { CapitalsPipe } from './pipes/capitals';
import { ChoicesPipe } from './pipes/choices';
import { PlainPipe } from './pipes/plain';
import { WhenPipe } from './pipes/when';
import { RichTextComponent } from './rich-text/rich-text.component';
import { AddressChoiceComponent } from './saved-address/address-choice.component';
import { SavedAddressComponent } from './saved-address/saved-address.component';
import { SaveStarComponent } from './save-star/save-star.component';
import { StateDirective } from './state.directive';
import { SlideElementDirective, SlidesComponent } from './slides/slides.component';
import { TabbarComponent } from './tabbar/tabbar.component';
import { UiModule } from './ui.module';
import { WrittenComponent } from './written/written.component';

const parts = [
  LoadingComponent,
  FaceComponent,
  PersonRowComponent,
  SwipeOptionComponent,
  PressableDirective,
  PlainTitleDirective,
  StateDirective,
  CustomerPageComponent,
  GroupListComponent,
  NotFoundComponent,
  NavbarComponent,
  HeadingbarComponent,
  TabbarComponent,
  ModalPageComponent,
  EntryButtonsComponent,
  CardListComponent,
  RecordCardComponent,
  NoticeCardComponent,
  RichTextComponent,
  CustomPageComponent,
  CtaButtonsComponent,
  SaveStarComponent,
  SavedAddressComponent,
  AddressChoiceComponent,
  SlidesComponent,
  SlideElementDirective,
  ContentComponent,
  LongListComponent,
  InStepsPipe,
  ShowMoreComponent,
  WrittenComponent,
  GlanceComponent,
  MapComponent,
  MenusSwitchComponent,
  CapitalsPipe,
  PlainPipe,
  ChoicesPipe,
  WhenPipe,
];

/** What every screen is made of. Modules of customer screens take this one. */
@NgModule({ declarations: parts, imports: [UiModule], exports: [UiModule, ...parts] })
export class ComponentModule {}
