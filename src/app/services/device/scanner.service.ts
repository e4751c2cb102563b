import { inject, Injectable, NgZone } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Observable } from 'rxjs';

import { logged } from '../logged';

/** The user does not let the app use the camera. */
export class CameraRefused extends Error {}

/** The camera as a reader of QR codes. Its plug-in is fetched with the first use. */
@Injectable({ providedIn: 'root' })
export class Scanner {
  private readonly zone = inject(NgZone);

  /** What the camera reads, until nobody listens any more. A browser shows its picture in `preview`, a phone behind the page. */
  read(preview: HTMLVideoElement): Observable<string> {
    return new Observable<string>((listener) => {
      const opened = open(preview, (text) => this.zone.run(() => listener.next(text)));
      opened.catch((error: unknown) => this.zone.run(() => listener.error(error)));
      return () =>
        void opened.then(
          (close) => logged(close()),
          () => {},
        );
    });
  }
}

async function open(preview: HTMLVideoElement, tell: (text: string) => void): Promise<() => Promise<void>> {
  const isPhone = Capacitor.isNativePlatform();
  // The plug-in relies on the browser's own reader, which many lack.
  if (!isPhone && !('BarcodeDetector' in window))
    Object.assign(window, { BarcodeDetector: (await import('qr/decode.js')).BarcodeDetector });
  const { BarcodeFormat, BarcodeScanner } = await import('@capacitor-mlkit/barcode-scanning');
  if (isPhone && (await BarcodeScanner.requestPermissions()).camera !== 'granted') throw new CameraRefused();

  const listening = await BarcodeScanner.addListener('barcodesScanned', ({ barcodes: [{ rawValue }] }) => tell(rawValue ?? ''));
  const close = async () => {
    document.documentElement.classList.remove('seethrough');
    await listening.remove();
    await BarcodeScanner.stopScan();
  };
  try {
    await BarcodeScanner.startScan({ formats: [BarcodeFormat.QrCode], videoElement: preview });
  } catch (error) {
    await close();
    throw (error as Error).name === 'NotAllowedError' ? new CameraRefused() : error;
  }
  if (isPhone) document.documentElement.classList.add('seethrough');
  return close;
}
