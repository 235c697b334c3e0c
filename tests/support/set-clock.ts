import type { BrowserContext, Page } from '@playwright/test';
import { shiftClock } from './shift-clock.mjs';

interface Place {
  evaluate(run: typeof shiftClock, shiftMs: number): Promise<unknown>;
}

/** For all requests of these pages. */
export function setServerClock(context: BrowserContext, now: number): Promise<void> {
  const value = String(now - Date.now());
  return context.addCookies([{ name: 'clock-shift', value, domain: 'localhost', path: '/' }]);
}

/** Also that of the server. From there the time goes on. */
export async function setClock(page: Page, now: number): Promise<void> {
  const shiftMs = now - Date.now();
  // What has ended already needs no clock.
  const set = (place: Place) => place.evaluate(shiftClock, shiftMs).catch(() => undefined);
  const context = page.context();
  await setServerClock(context, now);
  await context.addInitScript(shiftClock, shiftMs);
  page.on('worker', (worker) => void set(worker));
  await Promise.all([...page.frames(), ...page.workers()].map(set));
}
