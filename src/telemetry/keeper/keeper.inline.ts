import { createCoreKeeper } from './create-core-keeper';

Object.assign(globalThis, { coreKeeper: createCoreKeeper() });
