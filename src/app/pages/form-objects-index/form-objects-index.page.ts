import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { BehaviorSubject, type Observable, of, switchMap, tap } from 'rxjs';

import type { CustomObject, ObjectFilter } from '../../../records/custom-object';
import { FORM, type FormDefinition } from '../../../records/form';
import { completed } from '../../../records/kind';
import type { Query } from '../../../records/stored';
import { filterQuery, isKeptByStaff, makesRecords, objectRoute, objectRow, sortObjects } from '../../../rules/objects';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { LinksService } from '../../services/auth/links.service';
import { Database } from '../../services/database/database.service';
import { ObjectsService } from '../../services/form/objects.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { type Action, MUST_SIGN_IN, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** The records that were made with a form. */
@Component({ standalone: false, templateUrl: './form-objects-index.page.html' })
export class FormObjectsIndexPage {
  private readonly database = inject(Database);
  private readonly records = inject(ObjectsService);
  private readonly auth = inject(AuthService);
  private readonly overlays = inject(Overlays);
  private readonly ui = inject(UiFeedbackService);
  private readonly links = inject(LinksService);
  private readonly nav = inject(NavController);
  private readonly params = inject(ActivatedRoute).snapshot.params as { fid: string; filid?: string };
  readonly fid = this.params.fid;

  /** Null when there is none that makes records; undefined until it has been read. */
  form: FormDefinition | null | undefined;
  loadingObjects = true;
  /** Null for a visitor, where each user has his own. */
  objects: CustomObject[] | null = null;
  /** The one in force, also while its list is still that of the one before. */
  activeFilter: ObjectFilter | null = null;
  private readonly query = new BehaviorSubject<Query>({});

  readonly rowOf = objectRow;

  constructor() {
    whileShown(() =>
      this.database
        .live<FormDefinition>(`${FORM.path}/${this.fid}`)
        .pipe(
          tap((found) => this.take(found)),
          switchMap(() => (this.form ? this.listOf(this.form) : of(null))),
        )
        .subscribe((found) => this.show(found)),
    );
  }

  /** What a record needs is there before somebody taps one. */
  ionViewDidEnter(): void {
    void import('../form/form.module');
  }

  private take(found: FormDefinition | null): void {
    const first = this.form === undefined;
    this.form = found?.object ? { ...completed(FORM.blank(), found), id: this.fid } : null;
    const asked = first && this.form?.object_filters.find(({ object_filter_id: id }) => id === this.params.filid);
    if (asked) void this.choose(asked);
  }

  private listOf(form: FormDefinition): Observable<CustomObject[] | null> {
    return this.query.pipe(switchMap((query) => this.records.list(form, query)));
  }

  private show(found: CustomObject[] | null): void {
    const { form } = this;
    this.objects = form && found ? sortObjects(form, found) : null;
    const leadsOn = form?.object_limit === 1 && this.objects && this.objects.length < 2;
    if (leadsOn && (this.objects?.length || this.mayChange)) this.goOn(this.objects?.[0]?.id ?? 'add');
    else this.loadingObjects = false;
  }

  /** In place of this page, which would lead on again whenever somebody comes back to it. */
  private goOn(id: string): void {
    void this.nav.navigateForward(['/objects', this.fid, id], { replaceUrl: true, animated: false });
  }

  /** What staff keep for others is theirs to change. */
  get mayChange(): boolean {
    return !!this.form && (this.auth.staff || !isKeptByStaff(this.form));
  }

  get mayAdd(): boolean {
    return !this.loadingObjects && !!this.objects && this.objects.length <= (this.form?.object_limit ?? 0) && this.mayChange;
  }

  get notice(): { heading: string; message?: string | null; route?: string; icon?: string | null } {
    const { form } = this;
    if (!form) return { heading: 'None' };
    if (!makesRecords(form)) return { heading: 'None', message: 'This form is not set up.' };
    if (!this.objects) return { heading: 'Restricted', message: MUST_SIGN_IN, route: '/signin' };
    const { object_name: name, object_nonemessage: message, object_noneicon: icon } = form;
    const route = this.mayAdd ? `/objects/${this.fid}/add` : undefined;
    return name ? { heading: `${name}s`, message: message || 'None', icon, route } : { heading: message || 'None', icon, route };
  }

  handleObjectClick({ id }: CustomObject): void {
    const route = this.form?.object_use_route;
    if (route) void this.links.follow(objectRoute(route, 'oid', id as string));
    else this.edit({ id });
  }

  edit({ id }: CustomObject): void {
    void this.nav.navigateForward(['/objects', this.fid, id]);
  }

  async delete({ id }: CustomObject): Promise<void> {
    if (!(await this.ui.confirmDelete('record'))) return;
    await this.ui.report(this.ui.busyIfSlow(this.records.remove(this.form as FormDefinition, id as string)));
  }

  // ---- Options ----

  get showOptionPressInNavbar(): boolean {
    return this.options.length > 0;
  }

  private get options(): Action[] {
    const { form } = this;
    if (!form || !this.objects) return [];
    const { object_use_allformobjects: route, object_filters: filters, object_sort_byproperty: sortedBy } = form;
    const entries: (Action | false)[] = [
      !!route && { text: 'Use', icon: 'apps', run: () => this.links.follow(objectRoute(route, 'fid', this.fid)) },
      filters.length > 0 && { text: 'Filter', icon: 'search', run: () => this.filterAlert() },
      sortedBy === 'index' &&
        !this.activeFilter &&
        this.mayChange && { text: 'Reorder', icon: 'reorder', run: () => this.reorderObjects() },
    ];
    return entries.filter((entry) => entry !== false);
  }

  pressedOption(): Promise<void> {
    return this.ui.actions('Options', this.options);
  }

  async filterAlert(): Promise<void> {
    const filters = this.form?.object_filters ?? [];
    const choices = filters.map((filter) => ({ value: filter.object_filter_id, label: filter.object_filter_name }));
    const none = { value: '', label: 'None' };
    const chosen = await this.ui.choose('Filters', [...choices, none], this.activeFilter?.object_filter_id ?? none.value, 'Filter');
    if (chosen !== null) await this.choose(filters.find(({ object_filter_id: id }) => id === chosen) ?? null);
  }

  private async choose(filter: ObjectFilter | null): Promise<void> {
    this.activeFilter = filter;
    if (filter?.object_filter_value !== 'user_input') return this.filterByObject(filter);
    const answer = await this.ui.prompt('Input Value', [{ name: 'value', placeholder: 'search' }], 'Search');
    if (answer?.['value']) this.filterByObject(filter, answer['value']);
  }

  /** A filter that the database would not take lists everything, and says so. */
  private filterByObject(filter: ObjectFilter | null, typed?: string): void {
    const query = filter && filterQuery(this.form as FormDefinition, filter, typed);
    if (filter && !query) {
      this.activeFilter = null;
      void this.ui.presentAlert('Filter', null, 'This filter is not set up.');
    }
    this.loadingObjects = true;
    this.query.next(query ?? {});
  }

  async reorderObjects(): Promise<void> {
    const form = this.form as FormDefinition;
    const load = () => import('../notes-index-reorder/notes-index-reorder.page').then((file) => file.NotesIndexReorderPage);
    const answer = await this.overlays.openModal(load, { objects: this.objects ?? [], form });
    if (answer) await this.ui.report(this.records.saveOrder(form, answer.data));
  }
}
