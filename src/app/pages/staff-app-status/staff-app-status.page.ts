import { Component, inject } from '@angular/core';

import type { BuildRecord } from '../../../records/maker-app';
import { CopiesService } from '../../services/device/copies.service';
import { Device } from '../../services/device/device.service';
import { ZuvoService } from '../../services/zuvo/zuvo.service';

const FINE = 'no issues';

/** How the business's app is: on the web, in the stores, and what was built of it. */
@Component({
  standalone: false,
  templateUrl: './staff-app-status.page.html',
  styles: `
    .parts {
      display: flex;
      gap: 6px;
      min-width: 96px;
      color: var(--quiet);
      font-size: 18px;
    }
  `,
})
export class StaffAppStatusPage {
  readonly zuvo = inject(ZuvoService);
  private readonly copies = inject(CopiesService);
  readonly device = inject(Device);

  /** What runs, and what only will; the apps wait for the stores. */
  get health(): { name: string; runs: boolean; status: string }[] {
    const { androidDeployed = false, iosDeployed = false, iosBuildPendingRelease } = this.zuvo.appIndexObject ?? {};
    const store = (name: string, runs: boolean, status = FINE) => ({ name, runs, status: runs ? status : 'setup prior to deployment' });
    return [store('Android', androidDeployed), store('iOS', iosDeployed, iosBuildPendingRelease ? 'version under appstore review' : FINE)];
  }

  get addresses(): { name: string; icon: string; address: string; shown: string }[] {
    const { appDisplayConfigObject: config, appIndexObject: app, playstoreLink } = this.zuvo;
    if (!config) return [];
    const host = `${config.firebasePid}.web.app`;
    const web = { name: 'Web', icon: 'globe', address: `https://${host}`, shown: host };
    const store = (name: string, icon: string, address: string) => ({ name, icon, address, shown: address });
    return [
      web,
      ...(app?.androidDeployed && playstoreLink ? [store('Android', 'logo-android', playstoreLink)] : []),
      ...(app?.iosDeployed ? [store('iOS', 'logo-apple', this.zuvo.appstoreAddress('Zuvora', config.appstoreId))] : []),
    ];
  }

  /** As icons. */
  partsOf({ backend, frontend }: BuildRecord): string[] {
    const parts = [backend && 'server', frontend?.web && 'globe', frontend?.ios && 'logo-apple', frontend?.android && 'logo-android'];
    const built = parts.filter((part) => !!part) as string[];
    return built.length ? built : ['arrow-forward'];
  }

  launch(address: string): void {
    void this.device.openWindow(address);
  }

  copy(address: string): Promise<void> {
    return this.copies.copyAndTell(address, 'url');
  }
}
