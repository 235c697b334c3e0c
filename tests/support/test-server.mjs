// Loaded before the stand-in's server when tests run it.
import { AsyncLocalStorage } from 'node:async_hooks';
import fs from 'node:fs';
import { Server } from 'node:http';
import { shiftClock, TEST_NOW } from './shift-clock.mjs';

// Its sample data lie around the day of the tests, each of which has begun at another moment.
const usualShift = TEST_NOW - Date.now();
const shifts = new AsyncLocalStorage();
shiftClock({ valueOf: () => shifts.getStore() ?? usualShift });

const { emit } = Server.prototype;
Server.prototype.emit = function (name, ...args) {
  const pass = () => emit.call(this, name, ...args);
  if (name !== 'request') return pass();
  const [request, response] = args;
  const [, shift] = /\bclock-shift=(-?\d+)/.exec(request.headers.cookie ?? '') ?? [];
  return shifts.run(shift && Number(shift), () => {
    // By itself it would tell the machine's.
    response.setHeader('date', new Date().toUTCString());
    return pass();
  });
};

// All tests wait while it waits for the disk, and their data need not outlive the machine.
fs.fsyncSync = () => undefined;
