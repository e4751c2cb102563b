import type { Type } from '@angular/core';

/** Who may open a page. */
export type Access = 'public' | 'signed in' | 'staff' | 'manager';

export interface PageRow {
  path: string;
  load: LoadModule;
  access: Access;
}

/** Fetches the file of a page's module, which exports that module and nothing else. */
export type LoadModule = () => Promise<Record<string, Type<unknown>>>;

/** One page with its address, or with several. */
export const page = (paths: string | string[], load: LoadModule, access: Access = 'public'): PageRow[] =>
  [paths].flat().map((path) => ({ path, load, access }));
