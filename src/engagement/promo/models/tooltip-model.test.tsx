/*
 * Tests a tooltip promo together with its manager, its store over a fake storage and mounted React
 * content, all under fake timers. Each test shows a hint with the properties it needs, then drives
 * the page by events and passing time and checks whether the hint is seen. The manager is a shared
 * variable, so that the component, the helpers and the clean-up reach the current one.
 */
import { act, fireEvent, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { noop } from '@/foundation/functions';
import { componentRenderer } from '../component-renderer';
import type { ItemFactory } from '../manager/manager-config';
import { PromoManager } from '../manager/promo-manager';
import { useModelActions } from '../manager/use-model-actions';
import { LocalStorageStore } from '../stores/local-storage-store';
import { SimpleRenderer } from './renderers';
import { TooltipModel, type TooltipModelProps } from './tooltip-model';

let manager: PromoManager;
const setAsJSON = vi.fn();
/**
 * Time moves inside act(), so React has applied the updates that the timers cause before the next
 * expectation.
 */
const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const isSeen = () => manager.getVisibleItem() !== undefined;

function Hint() {
  const { closePromo } = useModelActions(manager, 'hint');
  return (
    <p>
      Hint{' '}
      <button type="button" onClick={() => void closePromo()}>
        Close
      </button>
    </p>
  );
}

async function show(props: Partial<TooltipModelProps> = {}): Promise<void> {
  const createHint: ItemFactory = ({ models, stores }) =>
    new TooltipModel('hint', models.base, {
      store: new LocalStorageStore('hint', stores.localStorage),
      renderer: new SimpleRenderer('hint', (_id, element) => {
        componentRenderer.renderComponent(<Hint />, element);
        return componentRenderer.unmountComponent;
      }),
      // The body stands in the page throughout, so unless a test gives its own target, the hint
      // does not go for want of one.
      getTarget: () => document.body,
      ignoreTimeWhenShowed: true,
      ...props,
    });
  manager = new PromoManager(
    {
      defaultChecks: { isModelEnabled: () => true },
      models: { base: { counter: noop } },
      stores: { localStorage: { getAsJSON: () => setAsJSON.mock.lastCall?.[1], setAsJSON } },
    },
    [createHint],
  );
  // Not awaited, as it may need timers to go on, and these stand still until the wait below.
  void manager.update();
  await wait(20);
  expect(isSeen()).toBe(true);
}

beforeEach(() => {
  vi.useFakeTimers();
  // The fake storage reads back the last value written through this mock, so clearing its calls
  // empties the storage for the next test.
  setAsJSON.mockClear();
  // Nothing has a box without a layout.
  vi.spyOn(Element.prototype, 'getClientRects').mockReturnValue(
    Object.assign([new DOMRect()], { item: () => null }),
  );
});
afterEach(() => {
  act(() => manager.destroy());
  vi.useRealTimers();
});

it('a component of ours closes its own promo', async () => {
  await show();
  fireEvent.click(screen.getByRole('button'));
  await wait(0);
  expect(document.body.children).toHaveLength(0);
  expect(setAsJSON.mock.lastCall?.[1]).toMatchObject({ counts: { close: 1, show: 1 } });
});

it('goes at a click outside, but not at one inside that redraws what was clicked', async () => {
  const onOutsideClick = vi.fn();
  await show({ hideOnOutsideClick: true, onOutsideClick });
  const nextPage = screen.getByText('Hint').appendChild(document.createElement('a'));
  // This removes the clicked link before the event reaches the window. By then the link has no
  // ancestors, and only the event's path still tells that the click came from inside.
  nextPage.addEventListener('click', () => nextPage.remove());
  fireEvent.click(nextPage);
  expect(isSeen()).toBe(true);

  fireEvent.click(document.body);
  // The second click finds the promo gone and must not be reported again, hence the single call
  // expected below.
  fireEvent.click(document.body);
  expect(isSeen()).toBe(false);
  expect(onOutsideClick).toHaveBeenCalledOnce();
});

it('keeps out of sight while the window is resized, until quiet or a redraw ends that', async () => {
  await show({ redrawOnResize: true });
  fireEvent.resize(window);
  await wait(1000);
  fireEvent.resize(window);
  // The second resize started the quiet time of 1500 ms anew, so after 1499 ms the hint is still
  // hidden, though 2499 ms have passed since the first. The next millisecond brings it back.
  await wait(1499);
  expect(isSeen()).toBe(false);
  await wait(1);
  expect(isSeen()).toBe(true);

  fireEvent.resize(window);
  // This redraw comes while the hint is hidden by the resize, and has to bring it back by itself;
  // the wait after it shows that it also stays.
  manager.getActiveItem()?.redraw();
  await wait(1500);
  expect(isSeen()).toBe(true);
});

it('goes when its target leaves the screen', async () => {
  const target = document.createElement('div');
  await show({ getTarget: () => target });
  // One pixel below the lower edge of the screen: a top equal to the window's height would still
  // count as visible.
  vi.spyOn(target, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, window.innerHeight + 1, 10, 10));
  // The first throttled call runs at once, so no wait is needed before the expectation.
  fireEvent.resize(window);
  expect(isSeen()).toBe(false);
});

it('plays its animation to the end, however early one inside it ends', async () => {
  await show({ animation: 'appear 1s' });
  const wrapper = document.getElementById('hint');
  if (!wrapper) throw new Error('There is no promo');
  // This event bubbles from the button up to the wrapper, whose own animation must go on.
  fireEvent.animationEnd(screen.getByRole('button'));
  expect(wrapper.style.animation).toBe('appear 1s');
  fireEvent.animationEnd(wrapper);
  expect(wrapper.style.animation).toBe('');
});
