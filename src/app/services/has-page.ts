import { inject } from '@angular/core';
import { Router } from '@angular/router';

/** Whether this build has a page at this address, or one for each record below it: buttons that would lead nowhere are not drawn. */
export const hasPage = (address: string): boolean =>
  inject(Router).config.some(
    ({ path = '' }) => path === address || (path.startsWith(`${address}/:`) && !path.includes('/', address.length + 1)),
  );
