import { ignoreSecondTaps } from './taps';

test('the second tap of a double one presses no other button that has come to its place', () => {
  ignoreSecondTaps();
  const pressed: string[] = [];
  const press = (name: string, detail: number) => {
    const button = document.createElement('button');
    button.textContent = name;
    button.onclick = () => pressed.push(name);
    document.body.replaceChildren(button); // drawn anew each time
    button.dispatchEvent(new MouseEvent('click', { bubbles: true, detail }));
  };
  press('Save', 1);
  press('Delete', 2);
  press('Delete', 1); // meant
  press('More', 1);
  press('More', 2);
  press('More', 3);
  expect(pressed).toEqual(['Save', 'Delete', 'More', 'More', 'More']);
});
