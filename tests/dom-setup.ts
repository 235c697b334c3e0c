import { cleanup } from '@testing-library/react';
import { afterEach } from 'vitest';

// What stays mounted keeps its timers, and one that fires after the document has gone fails the run.
afterEach(cleanup);
