import { createBootMarks } from './boot-marks';

Object.assign(globalThis, { userKeeper: createBootMarks() });
