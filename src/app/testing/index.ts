import { HttpBackend, provideHttpClient, withInterceptorsFromDi } from '@angular/common/http';
import { EnvironmentProviders, Provider, provideZoneChangeDetection, Type } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, NavigationStart, provideRouter, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { BehaviorSubject, map } from 'rxjs';

import type { Records } from '../../../backend/context';
import { blankUser, membershipsPath, type Role, roleMembership, userPath } from '../../records/user';
import { AuthService } from '../services/auth/auth.service';
import { MAKER_SOURCE, OWN_SOURCE } from '../services/database/database.service';
import { seenHome, seenRecords } from '../services/device/last-visit';
import { SignInService } from '../services/firebase/sign-in.service';
import { Overlays } from '../services/overlays/overlays.service';
import { ThemeService } from '../services/theme/theme.service';
import { UiFeedbackService } from '../services/uiFeedback/uiFeedback.service';
import { memorySource } from './memory-source';
import { TestCloud, TestFeedback, TestOverlays, TestSignIn, World } from './stand-ins';

/** Records by their path, as they stand when the test begins. */
export type Stored = Record<string, object>;

export interface Options extends Partial<Pick<World, 'answers' | 'cloud'>> {
  /** Where the page stands, if more than its parameters counts. */
  url?: string;
  /** Query parameters of the address. */
  query?: Record<string, string>;
  /** Who is signed in: "anna" when absent, null for a visitor. */
  user?: string | null;
  roles?: Role[];
  /** What a modal is opened with. */
  inputs?: Record<string, unknown>;
  providers?: (Provider | EnvironmentProviders)[];
}

export interface Scene {
  /** The app's own database. */
  database: Records;
  maker: Records;
  world: World;
  /** Every text that was shown. */
  said: string[];
  /** Every address that was opened. */
  went: string[];
  /** Changes the query parameters of the page that is open. */
  query(parameters: Record<string, string>): Promise<void>;
}

/**
 * The app's services over an in-memory database, with somebody signed in. Dialogs answer themselves, cloud functions answer what the test
 * says. For services; pages use `showPage`.
 */
export async function setScene(stored: Stored = {}, options: Options = {}, modules: Type<unknown>[] = [], params = {}): Promise<Scene> {
  const { user = 'anna', roles = [], query = {}, answers = {}, cloud = {}, providers = [] } = options;
  const world = Object.assign(new World(), { answers, cloud });
  for (const seen of [seenRecords(), seenHome()]) for (const [id] of seen.all()) seen.delete(id); // other tests had another business
  const [own, maker] = [memorySource(), memorySource()];
  const people = user
    ? {
        [userPath(user)]: { ...blankUser(user, `${user}@quellon.test`, new Date(0)), firstName: user, ...stored[userPath(user)] },
        ...Object.fromEntries(roles.map((role) => [`${membershipsPath(user)}/${role}`, roleMembership(role)])),
      }
    : {};
  await own.records.batch((batch) => {
    for (const [path, record] of Object.entries({ ...stored, ...people })) batch.replace(path, record);
  });
  const address = new BehaviorSubject(query);
  TestBed.configureTestingModule({
    imports: modules,
    providers: [
      provideZoneChangeDetection(),
      provideIonicAngular({ animated: false }),
      provideRouter([{ path: '**', children: [] }]),
      provideHttpClient(withInterceptorsFromDi()),
      { provide: HttpBackend, useValue: new TestCloud(world) },
      { provide: OWN_SOURCE, useValue: own },
      { provide: MAKER_SOURCE, useValue: maker },
      { provide: SignInService, useValue: new TestSignIn(world, user) },
      { provide: UiFeedbackService, useFactory: () => new TestFeedback(world) },
      { provide: Overlays, useValue: new TestOverlays(world) },
      { provide: ActivatedRoute, useValue: routeWith(params, address) },
      providers,
    ],
  });
  if (options.url) await TestBed.inject(Router).navigateByUrl(options.url);
  const went: string[] = [];
  TestBed.inject(Router).events.subscribe((event) => event instanceof NavigationStart && went.push(event.url));
  await TestBed.inject(ThemeService).loadThemeInInitializer(); // as before the first screen
  TestBed.inject(AuthService);
  await settled();
  const change = (parameters: Record<string, string>) => {
    address.next(parameters);
    return settled();
  };
  return { database: own.records, maker: maker.records, world, said: world.said, went, query: change };
}

/** Builds a page over an in-memory database and shows it. `params` are those of its address, `stored` the records by their path. */
export async function showPage<T>(
  module: Type<unknown>,
  page: Type<T>,
  params: Record<string, string> = {},
  stored: Stored = {},
  options: Options = {},
): Promise<Scene & { page: T; fixture: ComponentFixture<T>; element: HTMLElement; text(): string }> {
  const scene = await setScene(stored, options, [module], params);
  const fixture = TestBed.createComponent(page);
  const element = fixture.nativeElement as HTMLElement;
  for (const [name, value] of Object.entries(options.inputs ?? {})) fixture.componentRef.setInput(name, value);
  fixture.autoDetectChanges();
  for (const moment of ['ionViewWillEnter', 'ionViewDidEnter']) {
    element.dispatchEvent(new CustomEvent(moment));
    (Reflect.get(fixture.componentInstance as object, moment) as (() => void) | undefined)?.call(fixture.componentInstance);
  }
  await settled();
  /** What the screen says, in one line. */
  const text = () => {
    fixture.detectChanges();
    return (element.textContent ?? '').replace(/\s+/g, ' ').trim();
  };
  return { ...scene, page: fixture.componentInstance, fixture, element, text };
}

/** From now on the answer to every transaction is lost, upon which the SDK tries it again. */
export function loseAnswers(): void {
  const source = TestBed.inject(OWN_SOURCE);
  const run = source.transaction;
  source.transaction = (work) => run(work).then(() => run(work));
}

const realTimeout = setTimeout; // also while a test holds the clock

/** Waits until reads, writes and navigations that were started have been answered. */
export async function settled(): Promise<void> {
  for (let turn = 0; turn < 5; turn++) await new Promise((next) => realTimeout(next));
}

function routeWith(params: Record<string, string>, query: BehaviorSubject<Record<string, string>>): Partial<ActivatedRoute> {
  const given = new BehaviorSubject(params);
  const snapshot = {
    params,
    paramMap: convertToParamMap(params),
    get queryParams() {
      return query.value;
    },
    get queryParamMap() {
      return convertToParamMap(query.value);
    },
  } as ActivatedRoute['snapshot'];
  return {
    snapshot,
    params: given,
    paramMap: given.pipe(map(convertToParamMap)),
    queryParams: query,
    queryParamMap: query.pipe(map(convertToParamMap)),
  };
}
