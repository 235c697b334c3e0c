import * as kit from '../../src/kit';

// Kept whole: whatever could be left out would be missing in the figure.
Object.assign(globalThis, { kit });
