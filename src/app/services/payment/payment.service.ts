import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';

import { environment } from '../../../environments/environment';

/** A saved card as the payment provider describes it. */
export interface CardSource {
  id: string;
  brand?: string;
  last4?: string;
  exp_month?: number;
  exp_year?: number;
}

export interface PaymentCustomer {
  id: string;
  default_source: string | null;
  sources: { data: CardSource[] };
}

const API = `${environment.functionsURL}/stripeExpressApp`;

/** The app's one client of its cloud functions. */
@Injectable({ providedIn: 'root' })
export class PaymentService {
  private readonly http = inject(HttpClient);

  /** Fails while the user has no payment customer. */
  getCustomer(): Promise<PaymentCustomer> {
    return firstValueFrom(this.http.get<PaymentCustomer>(`${API}/customer/`));
  }
}
