import 'fake-indexeddb/auto';

// React warns about updates outside `act` only when it knows that a test is running.
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
