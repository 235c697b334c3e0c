import 'fake-indexeddb/auto';
import { vi } from 'vitest';
import { PATIENCE_MS } from './support/patience';

// React warns about updates outside `act` only when it knows that a test is running.
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

// It has no setting for its time limit.
const { waitFor } = vi;
vi.waitFor = (check, options) =>
  waitFor(check, typeof options === 'number' ? options : { timeout: PATIENCE_MS, ...options });
