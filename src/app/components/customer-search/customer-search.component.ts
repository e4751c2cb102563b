import { Component, inject, input, OnDestroy, output } from '@angular/core';

import type { UserRecord } from '../../../records/user';
import { UserAddService } from '../../services/userAdd/userAdd.service';
import { UserSearchPosService } from '../../services/userSearchPos/userSearchPos.service';
import { reasonOf, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** Whom something is done for; a guest has no account. */
export type Customer = Pick<UserRecord, 'email' | 'firstName' | 'lastName' | 'photo'> & { uid: string | null };

/** Staff pick a customer by name. With a title it is a section of its own, in which they can also add one. */
@Component({
  selector: 'app-customer-search',
  standalone: false,
  // The section itself is the part of the page's layout.
  styles: `
    :host {
      display: contents;
    }
  `,
  template: `
    @if (title(); as heading) {
      <app-section [title]="heading">
        <ion-button end icon="person-add" aria-label="Add customer" (click)="addUser()" />
        <ng-container *ngTemplateOutlet="rows" />
      </app-section>
    } @else {
      <ng-container *ngTemplateOutlet="rows" />
    }
    <ng-template #rows>
      <div class="pair">
        <ion-searchbar
          aria-label="First name"
          placeholder="first name"
          [debounce]="2000"
          [value]="firstName"
          (ionInput)="search.filterByFirstName(typed($event))"
        />
        <ion-searchbar
          aria-label="Last name"
          placeholder="last name"
          [debounce]="2000"
          [value]="lastName"
          (ionInput)="search.filterByLastName(typed($event))"
        />
      </div>
      @if (chosen(); as customer) {
        <app-person-row [person]="customer">
          <ion-button end slot="end" icon="close" aria-label="Clear customer" (click)="clearUser()" />
        </app-person-row>
      } @else if (search.displaySearch) {
        @for (customer of search.searchedUsersObservable | async; track customer.id) {
          <app-person-row [person]="customer" (open)="picked.emit(customer)" />
        }
        @if (search.loading) {
          <ion-item><ion-spinner name="crescent" aria-label="searching" /></ion-item>
        } @else if (search.none) {
          <ion-item
            ><ion-label color="danger">{{ none() }}</ion-label></ion-item
          >
        }
      }
    </ng-template>
  `,
})
export class CustomerSearchComponent implements OnDestroy {
  readonly search = inject(UserSearchPosService);
  private readonly adding = inject(UserAddService);
  private readonly ui = inject(UiFeedbackService);

  readonly title = input<string>();
  /** Said when nobody has the name. */
  readonly none = input.required<string>();
  readonly chosen = input<Customer | null>(null);
  /** Null when the chosen one was cleared. */
  readonly picked = output<UserRecord | null>();

  /** Names that were typed on another screen still count. */
  readonly firstName = this.search.firstNameFilter;
  readonly lastName = this.search.lastNameFilter;

  /** Only the button that clears a field changes it without an event of the keyboard. */
  typed({ detail }: CustomEvent<{ value?: string | null; event?: Event }>): string | null {
    return detail.event ? (detail.value ?? '') : null;
  }

  clearUser(): void {
    this.search.hide();
    this.picked.emit(null);
  }

  async addUser(): Promise<void> {
    try {
      const customer = await this.adding.addNewUser();
      if (customer) this.picked.emit(customer);
    } catch (error) {
      await this.ui.presentToast(reasonOf(error), 2000);
    }
  }

  ngOnDestroy(): void {
    this.search.hide();
  }
}
