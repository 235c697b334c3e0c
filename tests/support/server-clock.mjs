// Loaded before the stand-in's server, so that its sample data lie around the day of the tests.
import { shiftClock, TEST_NOW } from './shift-clock.mjs';

shiftClock(TEST_NOW - Date.now());
