import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

import type { PersonalMediaItem } from '../../../records/media';
import { AuthService } from '../../services/auth/auth.service';
import { MyMediaService } from '../../services/media/my-media.service';
import { modalResult } from '../../services/overlays/modal-result';
import { MUST_SIGN_IN } from '../../services/uiFeedback/uiFeedback.service';

/** The signed-in user picks one of their own pictures, or adds one first. */
@Component({ standalone: false, templateUrl: './media-my-selector.page.html' })
export class MediaMySelectorPage {
  private readonly auth = inject(AuthService);
  private readonly router = inject(Router);
  private readonly nav = inject(NavController);
  readonly mine = inject(MyMediaService);
  readonly result = modalResult<{ url: string }, 'add'>();
  readonly mustSignIn = MUST_SIGN_IN;
  /** Undefined until they have been read, null for a visitor. */
  media: PersonalMediaItem[] | null | undefined;

  constructor() {
    this.mine.media.pipe(takeUntilDestroyed()).subscribe((media) => (this.media = media));
  }

  /** The sign-in leads back to the page under this window. */
  async signIn(): Promise<void> {
    this.auth.signupRoute = this.router.url;
    await this.result.close();
    await this.nav.navigateForward('/signin');
  }
}
