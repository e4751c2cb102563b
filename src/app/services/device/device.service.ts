import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';

/** What the app asks of other apps on the device. Each plug-in is fetched with its first use. */
@Injectable({ providedIn: 'root' })
export class Device {
  /** The app runs as a phone app, with the phone's services; else in a browser. */
  readonly isPhone = Capacitor.isNativePlatform();
  /** What was printed last. It stays until the next: Safari tells nobody when a document without scripts is done. */
  private printed?: HTMLIFrameElement;

  async writeMail(mail: { to: string[]; cc: string[]; subject: string; body: string; isHtml: boolean }): Promise<void> {
    const { EmailComposer } = await import('capacitor-email-composer');
    await EmailComposer.open(mail);
  }

  /** Hands an address to the app that answers to it: the dialer, the message composer, a store. False when there is none. */
  async launch(url: string): Promise<boolean> {
    const { AppLauncher } = await import('@capacitor/app-launcher');
    return (await AppLauncher.openUrl({ url })).completed;
  }

  /** One item of the photo library. Fails when the user takes none. */
  async takeFromLibrary(type: 'image' | 'video'): Promise<Blob> {
    const { Camera, MediaTypeSelection } = await import('@capacitor/camera');
    const mediaType = type === 'image' ? MediaTypeSelection.Photo : MediaTypeSelection.Video;
    const [taken] = (await Camera.chooseFromGallery({ mediaType, correctOrientation: true })).results;
    if (!taken?.webPath) throw new Error('Nothing was taken from the photo library.');
    return (await fetch(taken.webPath)).blob();
  }

  /** Prints a document of markup. Its scripts never run: names and notes in it come from customers. */
  async print(html: string): Promise<void> {
    if (this.isPhone) return (await import('@capgo/capacitor-printer')).Printer.printHtml({ html });
    this.printed?.remove();
    const frame = (this.printed = document.createElement('iframe'));
    frame.setAttribute('sandbox', 'allow-same-origin allow-modals');
    frame.style.display = 'none';
    frame.srcdoc = html;
    document.body.append(frame);
    await new Promise((ready) => (frame.onload = ready));
    frame.contentWindow?.print();
  }

  async askForReview(): Promise<void> {
    const { InAppReview } = await import('@capacitor-community/in-app-review');
    await InAppReview.requestReview();
  }

  /** Opens a window that cannot reach back into the app. Addresses that carry code are refused: they would run with the app's rights. */
  async openWindow(address: string): Promise<void> {
    const { protocol, href: url } = Object.assign(document.createElement('a'), { href: address }); // Safari 16 has no `URL.canParse`
    if (!SAFE.includes(protocol)) return console.error(`Refused to open "${address}".`);
    if (this.isPhone) await (await import('@capacitor/browser')).Browser.open({ url });
    else window.open(url, protocol.startsWith('http') ? '_blank' : '_self', 'noopener'); // a call or a mail needs no window of its own
  }
}

const SAFE = ['http:', 'https:', 'mailto:', 'tel:', 'sms:', 'geo:'];
