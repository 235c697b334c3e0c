/*
 * Follows a log line all the way from AppLogger to the database on the device. The flags let only
 * errors through, so of the two lines logged just one may be stored, with its token masked.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';

afterEach(() => void vi.unstubAllGlobals());

it('keeps lines on the device when it is told to', async () => {
  // The login is taken from this user and becomes part of the database name expected below.
  vi.stubGlobal('CURRENT_USER', { email: 'anna@korvalo.example' });
  const flags = { 'persisted-logs': true, 'offline-log-lvls': ['error'], 'offline-log-db-lvls': ['error'] };
  const { openDeviceLog, AppLogger } = await loadWithFlags(flags, async () => {
    const { setUpAppLogger } = await import('./set-up-app-logger');
    setUpAppLogger();
    return { ...(await import('./open-device-log')), ...(await import('@/telemetry/logger')) };
  });
  AppLogger.get().info('[A#b] not wanted');
  AppLogger.get().error('[A#b] failed', { token: 'abc' });

  const { db, writer } = await openDeviceLog();
  expect(db.name).toBe('offline-logger-anna@korvalo.example');
  // Logging does not wait for the write, so the count is polled for up to five seconds.
  await vi.waitFor(async () => expect(await db.use('logger').count()).toBe(1), 5000);
  expect(await writer.getEntries()).toMatchObject([
    { level: 'error', detail: { args: [expect.stringContaining('[A#b] failed'), { token: '<<CUT>>' }] } },
  ]);
  writer.destroy();
});
