/*
 * Drives ignoreStrayTaps with made-up mouse events, a clock set by hand and frames drawn by hand,
 * and checks which clicks still reach the body. A test sets what lies under the finger, taps,
 * draws a later frame with something else there and taps again. The listeners are installed once
 * for all tests, so what they remember of one can reach the next.
 */
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { ignoreStrayTaps } from './ignore-stray-taps';

const onClick = vi.fn();
let now = 0;
/** What a busy phone has yet to draw. */
const frames: (() => void)[] = [];
const find = (selector: string) => document.querySelector(selector);

/**
 * The clock moves first, so that a handler reading performance.now sees the same time as on the
 * event.
 */
function send(type: string, selector: string, time: number, clientY = 800, detail = 1): void {
  now = time;
  const event = new MouseEvent(type, { bubbles: true, clientY, detail });
  Object.defineProperty(event, 'timeStamp', { value: time });
  find(selector)?.dispatchEvent(event);
}

/**
 * Plays a whole tap and tells whether its click got through. With detail 0 there is no finger, so
 * the click goes out alone. An earlier fingerTime plays a busy phone: 7150 against 7300 means that
 * the press waited 150 ms.
 */
function isHeard(selector: string, time: number, clientY?: number, detail = 1, fingerTime = time): boolean {
  onClick.mockClear();
  if (detail > 0) {
    send('pointerdown', selector, fingerTime, clientY);
    send('mousedown', selector, time, clientY);
  }
  send('click', selector, time, clientY, detail);
  return onClick.mock.calls.length > 0;
}

/** What a look at the screen finds, from the top. */
function setPlace(...selectors: string[]): void {
  // The point asked for is ignored. Selectors are looked up anew at each call, and one that
  // matches nothing drops out, so the list outlives a change of the markup.
  document.elementsFromPoint = () => selectors.flatMap((selector) => find(selector) ?? []);
}

function drawFrame(time: number, ...nowAtPlace: string[]): void {
  now = time;
  setPlace(...nowAtPlace);
  document.dispatchEvent(new Event('transitionend'));
  // Emptying the queue first leaves a frame requested by a callback for the next drawFrame. What
  // the transitionend has requested still runs in this one.
  for (const draw of frames.splice(0)) draw();
}

beforeAll(() => {
  // A callback gets the time at which the frame is drawn, not the time at which it was requested.
  globalThis.requestAnimationFrame = (draw) => frames.push(() => draw(now));
  // What ignoreStrayTaps returns is called for a step back, so a made-up event stands for one
  // here.
  document.addEventListener('back', ignoreStrayTaps());
  document.body.addEventListener('click', onClick);
  setPlace('b');
});

// After a while nobody looks any more.
afterAll(() => {
  vi.spyOn(performance, 'now').mockReturnValue(1_000_000);
  drawFrame(1_000_000, 'b');
});

beforeEach(() => {
  vi.spyOn(performance, 'now').mockImplementation(() => now);
  document.body.innerHTML =
    '<button><b>+</b><i>1</i></button><li><p>…</p></li><label>Да<input type="checkbox"></label>';
});

it('a second tap presses what the first has, and nothing that came under the finger since', () => {
  expect([isHeard('b', 1000), isHeard('i', 1200)]).toEqual([true, true]);
  expect([isHeard('p', 1400, 805), isHeard('p', 1400, 805, 0), isHeard('p', 1400, 700)]).toEqual([
    false,
    true,
    true,
  ]);
  drawFrame(1450, 'b');
  expect(isHeard('b', 2300, 705)).toBe(true);
  expect([isHeard('label', 3000), isHeard('input', 3001)]).toEqual([true, true]);
});

it('nor does one whose finger came down before a slow phone had shown what the first has done', () => {
  drawFrame(3500, 'b');
  expect(isHeard('b', 4350)).toBe(true);
  drawFrame(4400, 'b');
  // Beside it stands what has always stood there.
  expect(isHeard('label', 4600)).toBe(true);
  expect(isHeard('b', 5500)).toBe(true);
  setPlace('p');
  // No frame has been drawn since the tap at 5500, so the user cannot have seen this element yet.
  expect(isHeard('p', 6000)).toBe(false);
  drawFrame(6100, 'label');
  drawFrame(6400, 'p');
  // The element came at 6400: a finger 750 ms later is too early, and one 900 ms later counts.
  expect(isHeard('p', 7150)).toBe(false);
  // Its press comes late, too.
  expect(isHeard('p', 7300, 800, 1, 7150)).toBe(false);
  expect(isHeard('p', 7300)).toBe(true);
});

it('nor does an impatient one just when a late answer moves the list', () => {
  drawFrame(120_000, 'b');
  expect(isHeard('b', 121_000)).toBe(true);
  // Eight seconds after the tap a change still holds back the next one: 300 ms after it is too
  // soon, 900 ms is enough.
  drawFrame(129_000, 'p');
  expect([isHeard('p', 129_300), isHeard('p', 129_900)]).toEqual([false, true]);
  // What has moved unannounced has long been there.
  drawFrame(138_000, 'p');
  setPlace('label');
  expect(isHeard('label', 139_000)).toBe(true);
});

it('the answer to a question is pressed once there was time to read it, though the question lay closed above it', () => {
  document.body.innerHTML = '<b>…</b><div class="kestoModalFrame"><p>All</p></div>';
  drawFrame(3000, 'b');
  expect(isHeard('b', 4000)).toBe(true);
  // The frame lies on top at 4100 and its content at 4600. The tap at 4950 comes only 350 ms after
  // the second but 850 ms after the first, and it is heard.
  drawFrame(4100, '.kestoModalFrame', 'p');
  drawFrame(4600, 'p');
  expect(isHeard('p', 4950)).toBe(true);
});

it('nor does one in a row that has moved with the first', () => {
  document.body.innerHTML = '<ul><li><button id="a"></button></li><li><button id="b"></button></li></ul>';
  drawFrame(8000, '#a');
  expect(isHeard('#a', 9000)).toBe(true);
  find('li')?.remove();
  drawFrame(9100, '#b');
  // The new row is pressed 36 px below the first tap and is still held back 700 ms after the frame
  // that showed it, but not 850 ms after.
  expect([isHeard('#b', 9800, 836), isHeard('#b', 9950, 836)]).toEqual([false, true]);
});

it('nor does it close the menu that the first has opened', () => {
  drawFrame(39000, 'button');
  expect(isHeard('button', 40000)).toBe(true);
  find('button')?.setAttribute('aria-expanded', 'true');
  // It is the same button, but its aria-expanded has changed since the first tap, so a second
  // would undo that.
  expect(isHeard('button', 40300)).toBe(false);
  drawFrame(40400, 'button');
  expect([isHeard('button', 41100), isHeard('button', 41300)]).toEqual([false, true]);
});

it('looks at the place again only when something may have changed there', () => {
  // Only the intervals are faked, since the clock and the frames are already set by hand.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  drawFrame(49000, 'b');
  const look = vi.fn(() => [...document.querySelectorAll('b')]);
  document.elementsFromPoint = look;
  expect(isHeard('b', 50000)).toBe(true);
  const countLooks = (time: number) => {
    now = time;
    look.mockClear();
    for (const draw of frames.splice(0)) draw();
    return look.mock.calls.length;
  };
  // Frames alone cause no look. Each one needs the timer to have run, and the frame after it is
  // idle again.
  expect([countLooks(50016), countLooks(50032)]).toEqual([0, 0]);
  vi.advanceTimersByTime(100);
  expect([countLooks(50116), countLooks(50132)]).toEqual([1, 0]);
  vi.advanceTimersByTime(100);
  expect(countLooks(55100)).toBe(1);
  vi.advanceTimersByTime(1000);
  // By 6.1 seconds after the tap the looking has ended, though the timer had another second to
  // run.
  expect(countLooks(56100)).toBe(0);
  vi.useRealTimers();
});

it.each([
  ['typing', 'beforeinput', 20000],
  ['a swipe', 'touchmove', 30000],
  ['a step back', 'back', 35000],
])('what %s has brought is pressed as soon as it shows', (_case, deed, begin) => {
  drawFrame(begin - 1000, 'b');
  expect(isHeard('b', begin)).toBe(true);
  find('b')?.dispatchEvent(new Event(deed, { bubbles: true }));
  setPlace('p');
  // Even after such a deed, nothing counts before a frame has shown it.
  expect(isHeard('p', begin + 1000)).toBe(false);
  drawFrame(begin + 1100, 'p');
  // Only 50 ms after the frame it is heard, since the user has done something else since the first
  // tap and expects a change.
  expect(isHeard('p', begin + 1150)).toBe(true);
  // That tap has a second one of its own.
  drawFrame(begin + 1200, 'b');
  expect(isHeard('b', begin + 1400)).toBe(false);
});

// The finger comes down on the button each time. A press that lands elsewhere is dropped if the
// screen shows another element there, and kept if the button is still in place. If only the click
// lands elsewhere, it is kept.
it.each([
  ['a list has moved under the finger', 15000, 'p', 'p', 'p', 0],
  ['the finger has rolled over an edge', 16000, 'i', 'p', 'p', 1],
  ['the focus has opened something', 17000, 'b', 'b', 'p', 1],
])('a click when %s', (_case, time, nowAtPlace, press, click, heard) => {
  onClick.mockClear();
  drawFrame(time - 1000, nowAtPlace);
  send('pointerdown', 'b', time);
  send('mousedown', press, time);
  send('click', click, time);
  expect(onClick).toHaveBeenCalledTimes(heard);
});

it('a tap beside an open list only closes it', () => {
  drawFrame(79_000, 'b');
  document.body.innerHTML =
    '<p>Save</p><div class="kestoCustomSelect"><i aria-expanded="true" readonly>1</i></div>';
  const saved = vi.fn();
  find('p')?.addEventListener('click', saved);
  // The body hears a click, which is what closes the list, while the paragraph's own listener
  // stays silent. Once the list is closed, the same tap saves.
  expect(isHeard('p', 80_000, 100)).toBe(true);
  expect(saved).not.toHaveBeenCalled();
  find('i')?.setAttribute('aria-expanded', 'false');
  isHeard('p', 84_000, 100);
  expect(saved).toHaveBeenCalledOnce();
});
