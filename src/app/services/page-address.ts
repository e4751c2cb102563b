import { inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, DefaultUrlSerializer, type Route, Router } from '@angular/router';
import { map } from 'rxjs';

const serializer = new DefaultUrlSerializer();
/** Menus are compared with the address whenever the screen is drawn. */
const known = new Map<string, string>();

/** A link as the router writes it into the address. Staff may have typed it with blanks, also behind it, umlauts or a "%" of their own. */
export function asAddress(link: string): string {
  if (!link) return link; // a heading in a menu
  const address = known.get(link) ?? escaped(link);
  known.set(link, address);
  return address;
}

function escaped(link: string): string {
  const typed = link.trim();
  // Of "100%Beste" the router would take "%Be" for a letter that there is not.
  for (const text of [typed.replace(/%(?![\da-f]{2})/gi, '%25'), typed.replaceAll('%', '%25')])
    try {
      return serializer.serialize(serializer.parse(text));
    } catch {
      continue;
    }
  return link;
}

/** What the router opens for a link; nothing where the app has no page. */
export function pageOf(link: string, { config }: Router): Route | undefined {
  const asked = link.split('?')[0].split('/').filter(Boolean);
  const leadsThere = (path: string) => {
    const parts = path.split('/');
    return parts.length === asked.length && parts.every((part, place) => part.startsWith(':') || part === asked[place]);
  };
  return config.find(({ path }) => path && leadsThere(path));
}

/** The address of the page that asks, whatever lies on top of it later. Only its query can change while it is open. */
export function pageAddress(): Signal<string> {
  const router = inject(Router);
  return toSignal(inject(ActivatedRoute).queryParams.pipe(map(() => router.url)), { initialValue: router.url });
}
