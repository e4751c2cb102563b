import { TestBed } from '@angular/core/testing';

import { ComponentModule } from '../component.module';
import { toMarkup } from '../../services/markdown';
import { drawAtOnce, RichTextComponent } from './rich-text.component';

function draw(text: string, untrusted: boolean): HTMLElement {
  drawAtOnce(toMarkup);
  TestBed.configureTestingModule({ imports: [ComponentModule] });
  const fixture = TestBed.createComponent(RichTextComponent);
  fixture.componentRef.setInput('text', text);
  fixture.componentRef.setInput('untrusted', untrusted);
  fixture.detectChanges();
  return fixture.nativeElement as HTMLElement;
}

test.each([
  [false, '<strong>Rest</strong> <img src="/a.png" onerror="act()">'],
  [true, '<strong>Rest</strong> <img src="/a.png">'],
])('markup that could act is taken out of a text that is untrusted: %s', (untrusted, markup) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {}); // tells what was taken out
  expect(draw('**Rest** <img src="/a.png" onerror="act()">', untrusted).innerHTML).toContain(markup);
});

test.each(['<style>'.repeat(20_000), '>'.repeat(20_000)])(
  'a text that is too much for Markdown stands as its customer wrote it',
  (text) => {
    expect(draw(text, true).textContent).toBe(text);
  },
);
