/*
 * Drives Tooltip, and a Popover in the last test, with mouse, focus, click, key and animation
 * events under a fake clock. The outcome is read from whether an element with the tooltip role is
 * in the page, and from the list that drawTooltip returns, which gathers each call of
 * onShownChange as a string such as "true hover". That list also receives "pressed" from the
 * button, so it shows the order of the two.
 */
import { act } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Popover } from '../popover/popover';
import { draw, find, fire, wait } from '../testing/draw';
import { Tooltip, type TooltipProps } from './tooltip';

const isShown = () => document.querySelector('[role="tooltip"]') !== null;
const enter = () => fire('#a', 'mouseover');
/**
 * React makes its mouse leave out of a mouseout, and needs a relatedTarget outside the button to
 * see that the pointer has left.
 */
const leave = () => fire('#a', 'mouseout', { relatedTarget: document.body });

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

/** Keeps what the tooltip told its owner. */
function drawTooltip(props: Partial<TooltipProps> = {}) {
  const told: string[] = [];
  draw(
    <Tooltip text="Подсказка" onShownChange={(shown, reason) => told.push(`${shown} ${reason}`)} {...props}>
      <button type="button" id="a" onClick={() => told.push('pressed')}>
        Кнопка
      </button>
    </Tooltip>,
  );
  return told;
}

it('shows under a pointer that stays, and waits for one that comes back', () => {
  const told = drawTooltip({ hoverDelay: [150, 300] });
  enter();
  wait(149);
  expect(isShown()).toBe(false);
  wait(1);
  expect(find('#a').getAttribute('aria-describedby')).toBe(find('[role="tooltip"]').id);
  leave();
  wait(299);
  // Comes back 1 ms before the 300 ms are over, which cancels the hiding. This first leaving is
  // therefore missing from what the owner was told.
  enter();
  wait(1000);
  expect(isShown()).toBe(true);
  leave();
  wait(300);
  expect([isShown(), find('#a').hasAttribute('aria-describedby')]).toEqual([false, false]);
  expect(told).toEqual(['true hover', 'false hover']);
});

it('a click does its own work and hides the tooltip until the pointer comes anew', () => {
  const told = drawTooltip();
  enter();
  wait(150);
  fire('#a', 'click');
  // The pointer has not left since the click, so this must not open the tooltip again; after leave
  // it may.
  enter();
  wait(500);
  expect([isShown(), told]).toEqual([false, ['true hover', 'pressed', 'false click']]);
  leave();
  enter();
  wait(150);
  expect(isShown()).toBe(true);
});

it('a tap, which points, focuses and clicks at once, leaves no tooltip behind', () => {
  drawTooltip();
  enter();
  // The focus opens the tooltip while the hover timer of 150 ms is still running. The click has to
  // stop that timer too, or the tooltip would be back well within the second waited for.
  act(() => find('#a').focus());
  fire('#a', 'click');
  wait(1000);
  expect(isShown()).toBe(false);
});

it('stays until its own way out has ended, not that of something inside', () => {
  drawTooltip({ text: <i id="inside">Подсказка</i> });
  act(() => find('#a').focus());
  // Tells the tooltip that its style sheet animates. Without this event it would be removed at
  // once, with no way out to wait for.
  fire('[role="tooltip"]', 'animationstart');
  act(() => find('#a').blur());
  // A blur is judged in a timer of 0 ms, so the clock has to be run even for no time.
  wait(0);
  expect(find('[role="tooltip"]').className).toContain('kesto-anim-fade-out');
  fire('#inside', 'animationend');
  expect(isShown()).toBe(true);
  fire('[role="tooltip"]', 'animationend');
  expect(isShown()).toBe(false);
});

it('an owner that holds the state is asked and decides', () => {
  // With shown given, requests are told to the owner and change nothing here, so the tooltip stays
  // through both.
  const told = drawTooltip({ shown: true });
  fire(document.body, 'click');
  fire(document.body, 'keydown', { key: 'Escape' });
  expect([isShown(), told]).toEqual([true, ['false click-outside', 'false escape-key']]);
});

it('a popover gives the focus back when its content closes it, unless another field has it by then', () => {
  draw(
    <>
      <input id="other" />
      <Popover
        content={({ onClose }) => (
          <button type="button" id="inside" onClick={onClose}>
            Закрыть
          </button>
        )}
      >
        <button type="button" id="a">
          Открыть
        </button>
      </Popover>
    </>,
  );
  // The click sent by fire does not move the focus as a user's would, so the focus is set by hand,
  // here and on the other field below.
  act(() => find('#a').focus());
  fire('#a', 'click');
  wait(0);
  expect(document.activeElement).toBe(find('#inside'));
  fire('#inside', 'click');
  wait(0);
  expect([document.querySelector('#inside'), document.activeElement]).toEqual([null, find('#a')]);

  fire('#a', 'click');
  wait(0);
  act(() => find('#other').focus());
  fire('#other', 'click');
  wait(0);
  expect([document.querySelector('#inside'), document.activeElement]).toEqual([null, find('#other')]);
});
