import { expect, type Locator, type Page } from '@playwright/test';

export interface Point {
  x: number;
  y: number;
}

interface DragOptions {
  steps?: number;
  /** The pause after each step: it makes a slow drag out of a flick. */
  stepMs?: number;
  /** What the events' own clock says between steps: a speed that does not depend on how busy the machine is. */
  clockStepMs?: number;
  /** "cancel" is the system taking the touch away; with "hold" the finger stays down. */
  end?: 'lift' | 'cancel' | 'hold';
}

/** Moves a real finger: the browser decides for itself whether that scrolls. */
export async function drag(page: Page, from: Point, to: Point, options: DragOptions = {}): Promise<void> {
  const { steps = 6, stepMs = 0, clockStepMs, end = 'lift' } = options;
  const startMs = Date.now();
  const at = (step: number) => (clockStepMs ? { timestamp: (startMs + step * clockStepMs) / 1000 } : {});
  const session = await page.context().newCDPSession(page);
  await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [from], ...at(0) });
  for (let step = 1; step <= steps; step++) {
    const share = step / steps;
    const point = { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share };
    await session.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [point], ...at(step) });
    if (stepMs) await page.waitForTimeout(stepMs);
  }
  if (end === 'hold') return;
  const type = end === 'lift' ? 'touchEnd' : 'touchCancel';
  await session.send('Input.dispatchTouchEvent', { type, touchPoints: [], ...at(steps + 1) });
  await session.detach();
}

/** A finger that moves sideways at this height, step by step: for something to happen in the middle of a stroke. */
export async function getFinger(page: Page, y: number) {
  const session = await page.context().newCDPSession(page);
  return (type: 'touchStart' | 'touchMove' | 'touchEnd', ...places: number[]) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints: places.map((x) => ({ x, y })) });
}

const FRAME_MS = 16;
const DIRECTIONS = { left: [-1, 0], right: [1, 0], up: [0, -1], down: [0, 1] } as const;

/** A stroke over the middle of the screen, or through the given point. It is quick however slow the machine is. */
export async function swipe(page: Page, direction: keyof typeof DIRECTIONS, through?: Point): Promise<void> {
  const { width, height } = page.viewportSize() ?? { width: 0, height: 0 };
  const { x, y } = through ?? { x: width / 2, y: height * 0.6 };
  const reach = width * 0.3;
  const [right, down] = DIRECTIONS[direction];
  await drag(
    page,
    { x: x - right * reach, y: y - down * reach },
    { x: x + right * reach, y: y + down * reach },
    { clockStepMs: FRAME_MS },
  );
}

interface DoubleTapOptions {
  /** Where on the target, from its left edge (0) to its right one. */
  share?: number;
  /** What the first of them has to bring about before the second. */
  between?: () => Promise<unknown>;
}

/** A double tap that is quick by the events' own clock, however long the page takes for the first of them. */
export async function tapTwice(page: Page, target: Locator, options: DoubleTapOptions = {}): Promise<void> {
  const { share = 0.5, between } = options;
  // Waits until it has come to rest.
  await target.click({ trial: true });
  const { x = 0, y = 0, width = 0, height = 0 } = (await target.boundingBox()) ?? {};
  const place = { x: x + width * share, y: y + height / 2, button: 'left' } as const;
  const session = await page.context().newCDPSession(page);
  const startMs = Date.now();
  for (const clickCount of [1, 2]) {
    if (clickCount === 2) await between?.();
    for (const [type, sinceMs] of [
      ['mousePressed', 0],
      ['mouseReleased', 50],
    ] as const) {
      const timestamp = (startMs + clickCount * 100 + sinceMs) / 1000;
      await session.send('Input.dispatchMouseEvent', { type, ...place, clickCount, timestamp });
    }
  }
  await session.detach();
}

/**
 * For a test of taps that are ignored, of the focus, or of a step back that is asked about: the code for these runs once
 * the page has nothing else to do. It is the only one to follow the focus in the whole document.
 */
export async function awaitLateEffects(page: Page): Promise<void> {
  const session = await page.context().newCDPSession(page);
  const hasRun = async () => {
    const { result } = await session.send('Runtime.evaluate', { expression: 'document' });
    const { listeners } = await session.send('DOMDebugger.getEventListeners', {
      objectId: result.objectId ?? '',
    });
    return listeners.some(({ type }) => type === 'focusout');
  };
  await expect.poll(hasRun).toBe(true);
  await session.detach();
}
