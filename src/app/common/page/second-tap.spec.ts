/*
 * Sends two synthetic clicks per case through the listener that `blockAccidentalSecondTaps` adds,
 * changes the page between them as the case says, and counts the presses of the second.
 */
import { blockAccidentalSecondTaps } from './second-tap';

describe('the second of two quick taps', () => {
  const pressed = vi.fn();
  let start = 0;
  const tap = (target: Element, timeStamp: number, clientX = 100) => {
    // The listener skips clicks whose `detail` is 0, so it is 1 here. `timeStamp` can't be set
    // through the constructor and is overridden below.
    const event = new MouseEvent('click', { bubbles: true, detail: 1, clientX, clientY: 100 });
    Object.defineProperty(event, 'timeStamp', { value: timeStamp });
    target.dispatchEvent(event);
  };
  const button = () => document.body.appendChild(document.createElement('button'));

  beforeAll(() => blockAccidentalSecondTaps());

  it.each([
    ['presses nothing on a new screen', { isNew: true }, 0],
    ['presses nothing in or beside a new dialog', { opensDialog: true }, 0],
    ['counts if the screen is still the same', {}, 1],
    ['counts at another place', { isNew: true, clientX: 200 }, 1],
    ['counts when it comes later', { isNew: true, after: 600 }, 1],
    ['counts on an element that stays, such as the back arrow', { isNew: true, stays: true }, 1],
  ])('%s', (_, { isNew, opensDialog, clientX, after = 200, stays }: Second, presses) => {
    const first = button();
    const second = stays ? first : button();
    // Moves 10 seconds ahead, so that the first tap never falls within 500 ms of the previous
    // case's last tap.
    start += 10_000;
    tap(first, start);
    // A new heading element makes a new screen, because the listener compares elements, not their
    // text.
    if (isNew) document.body.replaceChildren(document.createElement('h1'), first, second);
    if (opensDialog) {
      document.body.appendChild(document.createElement('div')).setAttribute('role', 'dialog');
    }
    second.addEventListener('click', pressed);
    pressed.mockClear();
    tap(second, start + after, clientX);
    expect(pressed).toHaveBeenCalledTimes(presses);
  });
});

interface Second {
  isNew?: boolean;
  opensDialog?: boolean;
  clientX?: number;
  after?: number;
  stays?: boolean;
}
