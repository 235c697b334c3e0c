import { cleanup, configure } from '@testing-library/react';
import { afterAll, afterEach } from 'vitest';
import { PATIENCE_MS } from './support/patience';

configure({ asyncUtilTimeout: PATIENCE_MS });

// What stays mounted keeps its timers, and one that fires after the document has gone fails the run.
afterEach(cleanup);

// So do those that a page has for as long as it lives.
const { setInterval } = globalThis;
const timers: ReturnType<typeof setInterval>[] = [];
globalThis.setInterval = Object.assign((...args: Parameters<typeof setInterval>) => {
  const timer = setInterval(...args);
  timers.push(timer);
  return timer;
}, setInterval);
afterAll(() => timers.forEach(clearInterval));
