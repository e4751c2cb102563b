import { Capacitor } from '@capacitor/core';

/** The phone's status bar; browsers have none. */
export const statusBar = {
  lightContent(light: boolean): void {
    if (!Capacitor.isNativePlatform()) return;
    void import('@capacitor/status-bar').then(({ StatusBar, Style }) => StatusBar.setStyle({ style: light ? Style.Dark : Style.Default }));
  },
  show(visible: boolean): void {
    if (!Capacitor.isNativePlatform()) return;
    void import('@capacitor/status-bar').then(({ StatusBar }) => (visible ? StatusBar.show() : StatusBar.hide()));
  },
};
