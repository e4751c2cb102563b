import { Component, inject, Input, OnInit } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';
import { firstValueFrom } from 'rxjs';

import { CustomPage, PAGE_FLAGS } from '../../../records/custom-page';
import { SignInService } from '../../services/firebase/sign-in.service';
import { PagesService } from '../../services/pages/pages.service';

/** A page of the business in place of a side menu. */
@Component({
  selector: 'app-menu-page',
  standalone: false,
  host: { '(document:routeTo)': 'menus.close()' },
  template: '<app-custom-page [page]="page" [place]="side" [noHeader]="page.meta.includes(noHeader)" />',
})
export class MenuPageComponent implements OnInit {
  private readonly signIn = inject(SignInService);
  private readonly pages = inject(PagesService);
  readonly menus = inject(MenuController);
  readonly noHeader = PAGE_FLAGS.noHeader;
  @Input({ required: true }) page!: CustomPage;
  @Input({ required: true }) side!: 'Feature' | 'Utility';

  /** Its scripts may ask who is signed in. */
  async ngOnInit(): Promise<void> {
    await firstValueFrom(this.signIn.account);
    this.pages.attachScripts(this.page.scripts);
  }
}
