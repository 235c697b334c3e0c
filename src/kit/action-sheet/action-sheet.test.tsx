/*
 * Plays whole lives of an action sheet by firing DOM events and reads from a shared log what was
 * called and in which order. Animation events are fired by hand, and closing is complete only
 * after a start and an end on the frame itself.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { ConfigProvider } from '../platform/kit-config';
import { draw, find, fire } from '../testing/draw';
import { ActionSheet } from './action-sheet';
import { ActionSheetItem, type ActionSheetItemProps } from './action-sheet-item';

const told: string[] = [];
const tell = (text: string) => () => told.push(text);
const animate = (target = '.kestoActionSheet') => {
  fire(target, 'animationstart');
  fire(target, 'animationend');
};

afterEach(() => {
  // Emptied in place, because the handlers write to this same array.
  told.length = 0;
});

function drawSheet(props: ActionSheetItemProps, platform: 'android' | 'ios' = 'android') {
  draw(
    <ConfigProvider platform={platform}>
      <ActionSheet mode="sheet" onClose={({ closedBy }) => told.push(closedBy)}>
        <ActionSheetItem id="a" {...props}>
          Удалить
        </ActionSheetItem>
      </ActionSheet>
    </ConfigProvider>,
  );
  // Brings the frame to its entered state, so that the next pair of events belongs to the exit.
  animate();
}

it('does what was chosen after it has closed, and a ripple does not close it early', () => {
  drawSheet({ onClick: tell('deleted'), onImmediateClick: tell('at once') });
  fire('#a', 'click');
  // These events bubble up from the item and must not be taken for the frame's own.
  animate('#a');
  expect(told).toEqual(['at once']);
  animate();
  expect(told).toEqual(['at once', 'action-item', 'deleted']);
});

it('an item may leave it open', () => {
  drawSheet({ onClick: tell('switched'), autoCloseDisabled: true });
  fire('#a', 'click');
  // No exit was asked for, so this pair changes nothing and no reason is logged.
  animate();
  expect(told).toEqual(['switched']);
});

it.each([
  ['Escape', () => fire(document.body, 'keydown', { key: 'Escape' }), 'other'],
  ['a tap beside it', () => fire('.kestoPopoutWrapper__overlay', 'click'), 'other'],
  ['its cancel item', () => fire('.kestoActionSheetItem--mode-cancel', 'click'), 'cancel-item'],
])('closes by %s', (_name, close, closedBy) => {
  // The cancel item is drawn on iOS alone.
  drawSheet({}, 'ios');
  close();
  animate();
  expect(told).toEqual([closedBy]);
});

it('calls the handler of a choice once', () => {
  const onClick = vi.fn();
  drawSheet({ selectable: true, name: 'reminder', value: '5', onClick, onChange: tell('chosen') });
  fire('#a .kestoActionSheetItem__children', 'click');
  expect([onClick.mock.calls.length, told]).toEqual([1, ['chosen']]);
  animate();
  expect(told).toEqual(['chosen', 'action-item']);
  // The sheet does not remove itself after closing; that is left to whoever handles onClose.
  expect(find('#a')).toBeTruthy();
});
