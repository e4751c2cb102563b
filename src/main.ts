import { platformBrowser } from '@angular/platform-browser';
import { AppModule } from './app/app.module';
import { registerIcons } from './app/icons';

registerIcons();
globalThis.firstScreen.then(() => platformBrowser().bootstrapModule(AppModule)).catch((error: unknown) => console.error(error));
