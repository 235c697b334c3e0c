import { cleanup, configure } from '@testing-library/react';
import { afterEach } from 'vitest';
import { PATIENCE_MS } from './support/patience';

configure({ asyncUtilTimeout: PATIENCE_MS });

// What stays mounted keeps its timers, and one that fires after the document has gone fails the run.
afterEach(cleanup);
