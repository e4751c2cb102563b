import { inject, Injectable } from '@angular/core';

import { type CustomerNote, customerNotesPath } from '../../../records/customer-note';
import { NOTE_COLLECTION, type NoteCollection } from '../../../records/note-collection';
import { archiving, completion } from '../../../rules/notes';
import { changesOf } from '../../../rules/same';
import { AuthService } from '../auth/auth.service';
import { Database, isGone } from '../database/database.service';
import { Raise } from '../database/raise';
import { RewardProgramsService } from '../rewardPrograms/rewardPrograms.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** What customers and staff do with notes, each a write of the fields that it changes. `uid` is the customer whose notes they are. */
@Injectable({ providedIn: 'root' })
export class NotesService {
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);
  private readonly rewards = inject(RewardProgramsService);
  private readonly ui = inject(UiFeedbackService);

  async add(uid: string, note: CustomerNote, collection: Kept): Promise<boolean> {
    const added = await this.ui.report(this.ui.busyIfSlow(this.database.add(customerNotesPath(uid), note)));
    if (added && note.complete) this.credit(uid, collection);
    return added;
  }

  /** `before` is the note as it was opened: what others have changed in the meantime stays. */
  save(uid: string, note: CustomerNote, before: CustomerNote): Promise<boolean> {
    const changes = changesOf(note, before);
    return this.ui.report(this.ui.busyIfSlow(Object.keys(changes).length ? this.change(uid, note, changes) : Promise.resolve()));
  }

  async toggleComplete(uid: string, note: CustomerNote, collection: Kept): Promise<boolean> {
    const change = completion(note, new Date());
    const changed = await this.ui.report(this.change(uid, note, change));
    if (changed && change.complete) this.credit(uid, collection);
    return changed;
  }

  /** A collection can reward its customers for completed notes, but not for what staff complete. */
  private credit(uid: string, collection: Kept): void {
    if (collection?.id && uid === this.auth.uid) this.rewards.checkEarners('note collection', collection.id);
  }

  addReview(uid: string, note: CustomerNote): Promise<boolean> {
    return this.ui.report(this.change(uid, note, { reviews: new Raise(1) }));
  }

  clearReviews(uid: string, note: CustomerNote): Promise<boolean> {
    return this.ui.report(this.change(uid, note, { reviews: 0 }));
  }

  archive(uid: string, notes: readonly CustomerNote[], archived: boolean): Promise<boolean> {
    return this.changeAll(uid, notes, archiving(archived, new Date()));
  }

  /** Asks for another collection that customers keep themselves. False when the notes stay where they are. */
  async move(uid: string, notes: readonly CustomerNote[]): Promise<boolean> {
    const read = this.database.readList<NoteCollection>(NOTE_COLLECTION.path, { where: [['staff', '==', false]], orderBy: ['index'] });
    const collections = await this.ui.busy(read);
    const options = collections.map(({ id, name }) => ({ value: id, label: name ?? '' }));
    const collection = await this.ui.choose('Choose', options, null, 'Move');
    return collection !== null && this.changeAll(uid, notes, { collection });
  }

  remove(uid: string, note: CustomerNote): Promise<boolean> {
    return this.ui.report(this.database.remove(pathOf(uid, note)));
  }

  private change(uid: string, note: CustomerNote, change: object): Promise<void> {
    return this.database.update(pathOf(uid, note), change);
  }

  /** One write each: a note that somebody deletes meanwhile does not hold up the others. */
  private changeAll(uid: string, notes: readonly CustomerNote[], change: object): Promise<boolean> {
    const unlessGone = (error: Error) => {
      if (!isGone(error)) throw error;
    };
    return this.ui.report(Promise.all(notes.map((note) => this.change(uid, note, change).catch(unlessGone))));
  }
}

type Kept = Pick<NoteCollection, 'id'> | null;

const pathOf = (uid: string, { id }: CustomerNote): string => `${customerNotesPath(uid)}/${id}`;
