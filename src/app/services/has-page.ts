import { inject } from '@angular/core';
import { Router } from '@angular/router';

/** Whether this build has a page at this address or below it: buttons that would lead nowhere are not drawn. */
export const hasPage = (start: string): boolean => inject(Router).config.some(({ path }) => `${path}/`.startsWith(`${start}/`));
