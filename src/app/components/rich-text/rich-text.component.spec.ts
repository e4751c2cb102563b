import { TestBed } from '@angular/core/testing';

import { ComponentModule } from '../component.module';
import { toMarkup } from '../../services/markdown';
import { drawAtOnce, RichTextComponent } from './rich-text.component';

test.each([
  [false, '<strong>Rest</strong> <img src="/a.png" onerror="act()">'],
  [true, '<strong>Rest</strong> <img src="/a.png">'],
])('markup that could act is taken out of a text that is untrusted: %s', (untrusted, markup) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {}); // tells what was taken out
  drawAtOnce(toMarkup);
  TestBed.configureTestingModule({ imports: [ComponentModule] });
  const fixture = TestBed.createComponent(RichTextComponent);
  fixture.componentRef.setInput('text', '**Rest** <img src="/a.png" onerror="act()">');
  fixture.componentRef.setInput('untrusted', untrusted);
  fixture.detectChanges();
  expect((fixture.nativeElement as HTMLElement).innerHTML).toContain(markup);
});
