import { platformBrowser } from '@angular/platform-browser';
import { AppModule } from './app/app.module';
import { registerIcons } from './app/icons';

registerIcons();
platformBrowser()
  .bootstrapModule(AppModule)
  .catch((error: unknown) => console.error(error));

// What most first screens need, fetched while the database is asked for the look. In a function: at the top level the engine would read
// the whole file again to tell where the import stands.
setTimeout(() => {
  void import('./app/pages/blank/blank.module');
  void import('./app/pages/page/page.module');
  void import('./app/components/rich-text/markdown');
});
