/*
 * Draws Tappable and Button into the test page, fires pointer, mouse and keyboard events at them,
 * and reads the outcome from class names, wave elements and call counts. The clock is a fake one,
 * so a delay passes only when wait moves it on. Tests can reuse the selector "#a" because draw
 * takes its hosts out of the page after each of them.
 */
import { act } from 'react';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { KitAdaptivityContext } from '../adaptivity/adaptivity-context';
import { AppRoot } from '../app-root/app-root';
import { Button } from '../button/button';
import { draw, find, fire, wait } from '../testing/draw';
import { Tappable } from './tappable';

const isPressed = (selector = '#a') =>
  find(selector).classList.contains('kestoTappable--activated-background');
const isHovered = (selector: string) =>
  find(selector).classList.contains('kestoTappable--hovered-background');
const countWaves = () => document.querySelectorAll('.kestoTappable__wave').length;
const touch = { pointerId: 7, pointerType: 'touch' };

// The fake clock also drives Date.now, from which Tappable takes the age of its waves.
beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

describe('the pressed look', () => {
  it('of a short tap lasts its whole time, though the finger has left', () => {
    draw(<Tappable id="a" onClick={() => {}} />);
    fire('#a', 'pointerdown', touch);
    // At 50 ms the press still shows nothing. Lifting the finger settles that it was a tap, so the
    // look begins at once and lasts 600 ms from there.
    wait(50);
    expect(isPressed()).toBe(false);
    fire('#a', 'pointerup', touch);
    fire('#a', 'pointerout', touch);
    expect(isPressed()).toBe(true);
    wait(599);
    expect(isPressed()).toBe(true);
    wait(1);
    expect(isPressed()).toBe(false);
  });

  it('ends at once when the finger turns out to scroll, also after an earlier tap', () => {
    draw(<Tappable id="a" onClick={() => {}} />);
    fire('#a', 'pointerdown', touch);
    fire('#a', 'pointerup', touch);
    // Long enough for the look of the first tap to run out, so the one seen next belongs to the
    // second press.
    wait(700);
    fire('#a', 'pointerdown', touch);
    wait(70);
    expect(isPressed()).toBe(true);
    fire('#a', 'pointercancel', touch);
    expect(isPressed()).toBe(false);
  });
});

// Counting from 0, a wave appears 70 ms after its press. Presses at 0 and 100 give waves at 70 and
// 170, both there at 200. The press at 300 gives one at 370, which drops the first (70 + 225 = 295
// is past) and keeps the second (395), so there are two again. The fourth press is cancelled
// within its delay, and the list is emptied at 595, before the last count at 625.
it('draws a wave for each recent tap and takes them away', () => {
  draw(
    <KitAdaptivityContext.Provider value={{ hasPointer: false }}>
      <Tappable id="a" onClick={() => {}} />
    </KitAdaptivityContext.Provider>,
  );
  fire('#a', 'pointerdown', { pointerId: 1 });
  wait(100);
  fire('#a', 'pointerdown', { pointerId: 2 });
  wait(100);
  expect(countWaves()).toBe(2);
  wait(100);
  fire('#a', 'pointerdown', { pointerId: 3 });
  wait(100);
  expect(countWaves()).toBe(2);
  fire('#a', 'pointerdown', { pointerId: 4 });
  fire('#a', 'pointercancel', { pointerId: 4 });
  wait(225);
  expect(countWaves()).toBe(0);
});

it('one inside another takes the looks for itself, and gives them back when it is gone', () => {
  const row = (hasDelete: boolean) => (
    <Tappable id="row" onClick={() => {}}>
      {hasDelete && <Tappable id="delete" onClick={() => {}} />}
    </Tappable>
  );
  const drawAgain = draw(row(true));
  fire('#row', 'pointerover', { pointerType: 'mouse' });
  expect(isHovered('#row')).toBe(true);
  // React makes both the leaving and the entering out of this one event, so relatedTarget has to
  // name the inner element.
  fire('#row', 'pointerout', { pointerType: 'mouse', relatedTarget: find('#delete') });
  expect([isHovered('#delete'), isHovered('#row')]).toEqual([true, false]);
  drawAgain(row(false));
  expect(isHovered('#row')).toBe(true);
});

it('a finger does not hover', () => {
  draw(<Tappable id="a" onClick={() => {}} />);
  fire('#a', 'pointerover', { pointerType: 'touch' });
  expect(isHovered('#a')).toBe(false);
});

it.each([
  ['Space on a drawn button', { onClick: () => {} }, ' ', 1],
  ['Enter on a drawn button', { onClick: () => {} }, 'Enter', 1],
  ['Space on a drawn switch', { onClick: () => {}, role: 'switch' }, ' ', 1],
  ['Space on a drawn link', { onClick: () => {}, role: 'link' }, ' ', 0],
  ['Enter on a real link, which the platform follows', { href: '#', role: 'link' }, 'Enter', 0],
])('%s', (_name, props, key, presses) => {
  const onOuterClick = vi.fn();
  const onClick = vi.fn();
  draw(
    <Tappable onClick={onOuterClick}>
      <Tappable id="a" {...props} onClickCapture={onClick} />
    </Tappable>,
  );
  // The inner capture handler counts the presses made from the key. The outer handler must count
  // the same number: the click bubbles to it once, and it must not make a second click of the same
  // keydown.
  const event = fire('#a', 'keydown', { key });
  expect([onClick.mock.calls.length, event.defaultPrevented]).toEqual([presses, presses === 1]);
  expect(onOuterClick).toHaveBeenCalledTimes(presses);
});

it('shows the focus to the keyboard only', () => {
  draw(
    <AppRoot>
      <Tappable id="a" onClick={() => {}} />
    </AppRoot>,
  );
  // Focus alone shows nothing, as no key has been used yet. The Tab that follows marks the element
  // that already has the focus.
  act(() => find('#a').focus());
  expect(find('#a').className).not.toContain('--focused');
  fire(document.body, 'keydown', { key: 'Tab' });
  expect(find('#a').className).toContain('kesto-focus-visible--focused kesto-focus-visible--mode-inside');
  fire(document.body, 'pointerdown');
  expect(find('#a').className).not.toContain('--focused');
});

it('a button that loads does nothing and keeps the focus', () => {
  const onClick = vi.fn();
  const save = (loading: boolean) => (
    <Button id="a" loading={loading} onClick={onClick}>
      Сохранить
    </Button>
  );
  // Both states are drawn into the same root, so the last line can check that the button is still
  // the same element and kept its focus.
  const drawAgain = draw(save(false));
  const button = find('#a');
  act(() => button.focus());
  drawAgain(save(true));
  fire('#a', 'click');
  expect(onClick).not.toHaveBeenCalled();
  drawAgain(save(false));
  fire('#a', 'click');
  expect(onClick).toHaveBeenCalledOnce();
  expect(document.activeElement).toBe(button);
});
