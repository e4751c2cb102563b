import { Directive } from '@angular/core';

/** Where people write in their own words, a phone begins their sentences with capitals and shows what is misspelt: the kit tells it not to. */
@Directive({ selector: 'ion-textarea', standalone: false, host: { autocapitalize: 'sentences', spellcheck: 'true' } })
export class OwnWordsDirective {}
