import { Component, inject } from '@angular/core';

import type { PlatformAsset } from '../../../../records/maker-asset';
import type { PlatformPackage } from '../../../../records/maker-package';
import { isConfigured } from '../../../../rules/asset-import';
import { Overlays } from '../../../services/overlays/overlays.service';
import { UiFeedbackService } from '../../../services/uiFeedback/uiFeedback.service';
import type { LeftOut } from '../../../services/zuvo/library';
import { ZuvoService } from '../../../services/zuvo/zuvo.service';
import { WizardService } from '../wizard.service';

const inspector = () =>
  import('../../wizard-package-inspector/wizard-package-inspector.page').then((file) => file.WizardPackageInspectorPage);

/** Installs what businesses of an industry begin with, after staff have said what only they know: prices and times. */
@Component({
  selector: 'app-package-step',
  standalone: false,
  templateUrl: './package-step.component.html',
  styleUrl: './theme-step.component.scss',
})
export class PackageStepComponent {
  private readonly overlays = inject(Overlays);
  private readonly ui = inject(UiFeedbackService);
  readonly wizard = inject(WizardService);
  readonly zuvo = inject(ZuvoService);
  packageIndustryFilter: string | null = null;
  /** One of the library's own records: what is said about its assets stays with them until the library is read again. */
  basePackage: PlatformPackage | null = null;
  installing = false;

  setIndustryPackageFilter(industry: string): void {
    this.packageIndustryFilter = this.packageIndustryFilter === industry ? null : industry;
  }

  returnRelevantPackages(): PlatformPackage[] {
    return this.zuvo.packages.filter(({ industry }) => industry === this.packageIndustryFilter);
  }

  toggleBasePackage(chosen: PlatformPackage): void {
    this.basePackage = this.basePackage === chosen ? null : chosen;
  }

  returnRequiresConfiguration({ assets }: PlatformPackage): PlatformAsset[] {
    return assets.filter((asset) => !asset.skip && !isConfigured(asset));
  }

  async launchInspector(zuvoAsset: PlatformAsset): Promise<void> {
    await this.overlays.openModal(inspector, { zuvoAsset });
  }

  returnAmountInstalled({ assets }: PlatformPackage): number {
    return assets.length ? assets.filter(({ installed }) => installed).length / assets.length : 0;
  }

  async wizardBase(chosen: PlatformPackage): Promise<void> {
    this.installing = true;
    const leftOut = await this.ui.busy(this.install(chosen), 'Installing package... ');
    this.wizard.complete('wizardBase');
    setTimeout(() => (this.installing = false), 1000);
    await this.zuvo.tellLeftOut(leftOut);
  }

  /** One after another, whatever becomes of each. */
  private async install({ ids, assets }: PlatformPackage): Promise<LeftOut> {
    const leftOut: LeftOut = [];
    for (const id of ids) {
      const asset = assets.find((each) => each.id === id);
      if (!asset || asset.skip) continue;
      const outcome = await this.zuvo.outcomeOf(asset, 'configured');
      asset.installFailed = outcome === 'failed';
      asset.installed = !asset.installFailed;
      if (outcome !== 'whole') leftOut.push([asset.name, outcome]);
    }
    await new Promise((later) => setTimeout(later, 2000));
    return leftOut;
  }
}
