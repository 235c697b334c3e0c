/*
 * Puts fresh boot marks on the global object under the name `userKeeper`.
 */
import { createBootMarks } from './timers/boot-marks';

Object.assign(globalThis, { userKeeper: createBootMarks() });
