import { ignoreSecondTaps } from './taps';

test('the second tap of a double one presses no other button that has come to its place', () => {
  ignoreSecondTaps();
  const pressed: string[] = [];
  const draw = (name: string, id = name) => {
    const button = document.createElement('button');
    button.textContent = name;
    button.onclick = () => pressed.push(id);
    return button;
  };
  const press = (button: Element, detail: number) => button.dispatchEvent(new MouseEvent('click', { bubbles: true, detail }));
  const pressAnew = (name: string, detail: number) => {
    const button = draw(name);
    document.body.replaceChildren(button);
    press(button, detail);
  };
  pressAnew('Save', 1);
  pressAnew('Delete', 2);
  pressAnew('Delete', 1); // meant
  for (const detail of [1, 2, 3]) pressAnew('More', detail);
  expect(pressed.splice(0)).toEqual(['Save', 'Delete', 'More', 'More', 'More']);

  const slides = [draw('Next', 'first'), draw('Next', 'second')];
  document.body.replaceChildren(...slides);
  press(slides[0], 1);
  press(slides[1], 2);
  press(slides[1], 1);
  expect(pressed).toEqual(['first', 'second']);
});
