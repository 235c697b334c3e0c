// Loaded before the stand-in's server when tests run it.
import fs from 'node:fs';
import { shiftClock, TEST_NOW } from './shift-clock.mjs';

// Its sample data lie around the day of the tests.
shiftClock(TEST_NOW - Date.now());
// All tests wait while it waits for the disk, and their data need not outlive the machine.
fs.fsyncSync = () => undefined;
