// Loaded before the stand-in's server when tests run it.
import { AsyncLocalStorage } from 'node:async_hooks';
import fs from 'node:fs';
import { Server } from 'node:http';
import { shiftClock, TEST_NOW } from './shift-clock.mjs';

// Its sample data lie around the day of the tests, each of which has begun at another moment.
const usualShift = TEST_NOW - Date.now();
const shifts = new AsyncLocalStorage();
shiftClock({ valueOf: () => shifts.getStore() ?? usualShift });

/** How late the calendar's own requests arrive, as in a slow network. Tests ask without this delay. */
const DELAY_MS = Number(process.env.TEST_DELAY ?? 0);
const isDelayed = ({ method, url, headers }) =>
  method === 'POST' && url.includes('/graphql') && 'sec-fetch-mode' in headers;

const { emit } = Server.prototype;
Server.prototype.emit = function (name, ...args) {
  const pass = () => emit.call(this, name, ...args);
  if (name !== 'request') return pass();
  const [request, response] = args;
  const take = () => (DELAY_MS > 0 && isDelayed(request) ? void setTimeout(pass, DELAY_MS) : pass());
  const [, shift] = /\bclock-shift=(-?\d+)/.exec(request.headers.cookie ?? '') ?? [];
  return shifts.run(shift && Number(shift), () => {
    // By itself it would tell the machine's.
    response.setHeader('date', new Date().toUTCString());
    return take();
  });
};

// All tests wait while it waits for the disk, and their data need not outlive the machine.
fs.fsyncSync = () => undefined;
