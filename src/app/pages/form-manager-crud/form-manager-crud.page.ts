/*
 * Lets staff build a form and store it together with the collection and the user group it belongs
 * to. The record editor holds the form and runs prepare before and after once it is stored, while
 * the entry list opens a modal for each question. The query parameter 'type' shapes a new form
 * only through blank(), and the modal for a question changes the item inside the editor's record
 * directly.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import { FORM, FORM_COLORS, type FormColor, type FormDefinition } from '../../../records/form';
import { FORM_COLLECTION } from '../../../records/form-collection';
import { FORM_ITEM_KINDS, type FormItem } from '../../../records/form-item';
import { conditionText, followRewording, itemWarning } from '../../../rules/form-building';
import { propertyKey } from '../../../rules/objects';
import { same } from '../../../rules/same';
import { withToolRoutes } from '../../../rules/submissions';
import { type EntryAnswer, entryList } from '../../components/entries/entry-list';
import { containers } from '../../components/record-editor/containers';
import { joinedGroup } from '../../components/record-editor/joined-group';
import { type RecordEditor, recordEditor } from '../../components/record-editor/record-editor';
import { documents } from '../../components/record-editor/store';
import { AuthService } from '../../services/auth/auth.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { RewardProgramsService } from '../../services/rewardPrograms/rewardPrograms.service';

/** A click beside the modal does not throw away what was typed. */
const KEPT = { backdropDismiss: false };

/** Staff build a form: its questions, and what becomes of the answers. */
@Component({ standalone: false, templateUrl: './form-manager-crud.page.html', styleUrl: './form-manager-crud.page.scss' })
export class FormManagerCrudPage {
  readonly auth = inject(AuthService);
  readonly rewards = inject(RewardProgramsService);
  private readonly overlays = inject(Overlays);
  /**
   * Read once from the snapshot, so a later change of the query does not reach this page.
   */
  private readonly given = inject(ActivatedRoute).snapshot.queryParamMap.get('type');
  private readonly stored = documents(FORM);
  /**
   * The usual form kind with a blank form that depends on the query parameter.
   */
  private readonly kind = { ...FORM, blank: () => this.blank() };

  readonly colors: FormColor[] = [null, ...FORM_COLORS];
  readonly kinds = FORM_ITEM_KINDS;
  readonly condition = conditionText;
  readonly warning = itemWarning;
  showFormItems = true;

  readonly collections = containers(FORM_COLLECTION);
  readonly submitters = joinedGroup('who complete a particular form.');

  /**
   * Adding goes through withToolRoutes because the id of the new form is known only there. It also
   * gets the id of the open record: in a copy of 'health' the route '/myforms/form/health' then
   * leads to the copy's id, while '/home' stays.
   */
  readonly editor: RecordEditor<FormDefinition> = recordEditor(this.kind, {
    titled: () => `${this.type ?? ''} form`.trim(),
    canAdd: ({ name }) => !!name,
    copy: { ending: ' - Copy' },
    store: { ...this.stored, add: (id, form) => this.stored.add(id, withToolRoutes(form, id, this.editor.record.id)) },
    prepare: async (form, act) => {
      const [first] = form.items; // without a heading the records' list would be empty rows
      // Applies to new object forms with at least one question and leaves a heading that is
      // already set.
      if (form.object && act === 'add' && first) form.object_heading_property ??= propertyKey(first, form.object_property);
      // Has to come before the form is written, as the form keeps what store() returns: for a
      // newly named collection, its id.
      form.collection = await this.collections.store(form.collection);
      // The form's name goes into the description of a new group, as in "(Consent)".
      form.addToGroupOnComplete = await this.submitters.store(form.addToGroupOnComplete, form.name);
    },
    // The link needs the id of the form, so it is offered only now. The group is configured after
    // an add alone.
    after: async (form, id, act) => {
      const type = form.object ? 'Objects' : 'Forms';
      await this.collections.offerLink(form, { type, id, name: form.name, container: form.collection, profile: true });
      if (act === 'add') await this.submitters.configure();
    },
  });

  readonly items = entryList<FormItem>(
    () => this.editor.record.items,
    (item) => this.openItem(item),
  );

  /** What kind of form it is stays as it was made. */
  private blank(): FormDefinition {
    // 'tool' turns the review off and 'object' makes an object form; without either it is a plain
    // form. Staff start with 'replace_name', developers with no property mode.
    const object = this.given === 'object';
    const object_property = object && !this.auth.developer ? 'replace_name' : null;
    return { ...FORM.blank(), noReview: this.given === 'tool', object, object_property };
  }

  get type(): string | null {
    // An object form says so itself. For others the query parameter decides, so a stored tool
    // opened without it is titled as a plain form.
    return this.editor.record.object ? 'object' : this.given;
  }

  async preview(form: FormDefinition): Promise<void> {
    const load = () => import('../form-manager-preview/form-manager-preview.page').then((file) => file.FormManagerPreviewPage);
    await this.overlays.openModal(load, { form });
  }

  /** The modal changes the question itself, so that a change counts however it is closed. */
  private async openItem(item?: FormItem): Promise<EntryAnswer<FormItem> | undefined> {
    const form = this.editor.record;
    // The modal edits the item in place, so the old wording has to be copied first, both to notice
    // a change and to find the conditions that used it.
    const before = structuredClone(item);
    const load = () => import('../form-item-manager/form-item-manager.page').then((file) => file.FormItemManagerPage);
    // Only a stored object form can have records whose keys a renaming would leave behind.
    const recorded = form.object && this.editor.mode === 'edit' ? form.object_property : null;
    const answer = await this.overlays.openModal(load, { mode: item ? 'edit' : 'add', form: item, items: form.items, recorded }, KEPT);
    if (!item || !before || same(item, before)) return answer;
    // Carries a reworded option into the conditions of other questions: "Yes" becomes "Yes, a
    // little" where it was required. The arrow gives no answer, so the change is then reported as
    // an edit.
    followRewording(form, before, item);
    return answer ?? { role: 'edit', data: item };
  }
}
