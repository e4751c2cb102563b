import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

import { ASSETS, type MergeField, type PlatformAsset, readAsset } from '../../../records/maker-asset';
import { recordOfText, textOfRecord } from '../../../rules/record-text';
import { AuthService } from '../../services/auth/auth.service';
import { MakerDatabase } from '../../services/database/database.service';
import { logged } from '../../services/logged';
import { oneAtATime } from '../../services/one-at-a-time';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { creating } from '../../services/zuvo/library';
import { isMaker } from '../../services/zuvo/maker';
import { ZuvoService } from '../../services/zuvo/zuvo.service';
import { ImportQuestions } from './import-questions.service';

const LIST = '/controls/import-assets';

/** One asset of the library: everybody takes it over, its maker changes it. */
@Component({ standalone: false, templateUrl: './staff-controls-import-asset-crud.page.html' })
export class StaffControlsImportAssetCrudPage {
  private readonly auth = inject(AuthService);
  private readonly database = inject(MakerDatabase);
  private readonly nav = inject(NavController);
  private readonly questions = inject(ImportQuestions);
  private readonly ui = inject(UiFeedbackService);
  private readonly once = oneAtATime();
  private readonly zuvo = inject(ZuvoService);
  private readonly id: string = inject(ActivatedRoute).snapshot.params['id'];

  /** Undefined until it has been read. */
  subjectAsset: PlatformAsset | null | undefined;
  /** What the editor shows, and what it showed at first: an untouched text says nothing about the record. */
  assetString = '';
  private readString = '';
  /** The record as the library has it; an import fills in what this business answers. */
  private published: object = {};
  showEditor = false;

  constructor() {
    void logged(this.read());
  }

  get maker(): boolean {
    return isMaker(this.auth.userObject);
  }

  private async read(): Promise<void> {
    const found = await this.database.read<PlatformAsset>(`${ASSETS}/${this.id}`);
    this.subjectAsset = found && readAsset(found);
    if (!this.subjectAsset) return;
    this.published = this.subjectAsset.asset;
    this.assetString = this.readString = textOfRecord(this.published);
  }

  /** Questions are asked about a new record only: one that the app has keeps its answers. */
  async import(): Promise<void> {
    const asset = this.subjectAsset;
    if (asset) await this.once(() => logged(this.bring(asset)));
  }

  private async bring(asset: PlatformAsset): Promise<void> {
    const known = await (await this.zuvo.importer()).isStored(asset);
    const answers = known ? {} : await this.questions.ask(asset);
    if (!answers) return;
    const { merges = null, price = null, classes = null } = answers;
    const outcome = await this.ui.busy(this.zuvo.importAsset(asset, merges, price, classes, true), creating(asset));
    if (outcome === 'without scripts') await this.zuvo.tellLeftOut([[asset.name, outcome]]);
  }

  // ---- The maker ----

  async addMerges({ asset, mergeFields }: PlatformAsset): Promise<void> {
    const plain = Object.entries(asset).filter(([, value]) => ['string', 'number', 'boolean'].includes(typeof value));
    const options = plain.map((field) => ({ value: field, label: field[0] }));
    const chosen = (await this.ui.chooseSeveral('Checkbox', options, [])) ?? [];
    const added: MergeField[] = [];
    for (const field of chosen) {
      const merge = await this.zuvo.addMergeAlert(field);
      if (!merge) return;
      added.push(merge);
    }
    mergeFields.push(...added.filter(({ key }) => !mergeFields.some((other) => other.key === key)));
  }

  deleteMerge({ mergeFields }: PlatformAsset, place: number): void {
    mergeFields.splice(place, 1);
  }

  async save(): Promise<void> {
    const asset = this.subjectAsset;
    if (!asset) return;
    if (this.assetString && this.assetString !== this.readString) {
      const typed = this.assetString;
      const reading = (async () => (this.published = recordOfText(typed)))();
      if (!(await this.ui.report(reading, null, 'The detail is not valid JSON.'))) return;
      this.readString = typed;
    }
    asset.asset = this.published;
    const saving = this.database.replace(`${ASSETS}/${this.id}`, asset);
    if (await this.ui.report(saving, ['Saved', 'Saved asset changes'])) await this.zuvo.getAssets();
  }

  async deleteAsset(): Promise<void> {
    if (!(await this.ui.confirm('Delete asset', 'Are you sure?', 'Delete'))) return;
    if (await this.zuvo.deleteAsset(this.id)) void this.nav.navigateBack(LIST);
  }

  async duplicate(): Promise<void> {
    if (this.subjectAsset && (await this.zuvo.duplicateAsset(this.subjectAsset))) void this.nav.navigateBack(LIST);
  }
}
