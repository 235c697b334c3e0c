/*
 * Checks where a log line goes under different settings: to the console, to the store on the
 * device and to the native log. Each case opens a space over a config service of its own, writes
 * lines and waits for them, because logging is asynchronous. The native log is a plain array
 * filled by the environment's callback.
 */
import { expect, it, vi } from 'vitest';
import { loggerConfigRegistry } from '../config/offline-config';
import { OfflineConfigService } from '../config/offline-config-service';
import { createOfflineConfigServiceProvider } from '../config/offline-config-service-provider';
import { silentLogger } from '../testing/open-calendar';
import { LoggerSpace } from './logger-space';
import { getPersistedLogProvider } from './persisted-log-provider';

/**
 * Spaces are cached by login, so each case needs a different one to start with unread settings.
 */
function openSpace(login: string) {
  const nativeLog: string[] = [];
  const configService = createOfflineConfigServiceProvider(
    (init) => new OfflineConfigService(init),
    {
      dbEngine: 'idb',
      reportDatabaseError: () => undefined,
      buildVersion: '1.2',
      tracer: silentLogger.tracer,
      sendMailBridgeLog: (text) => nativeLog.push(text),
      loggerCleaner: (batch) => Promise.resolve(batch),
    },
    { logger: silentLogger },
  )(login);
  return { configService, nativeLog, space: LoggerSpace.get({ configService }) };
}

function readDeviceLog({ configService }: ReturnType<typeof openSpace>) {
  const { writer } = getPersistedLogProvider({
    login: configService.env.login,
    db: { configService },
    logLevels: [],
  });
  return writer.getEntries();
}

it('prints and keeps nothing by default, and tells the native log', async () => {
  const print = vi.spyOn(console, 'info');
  const opened = openSpace('quiet@korvalo.example');
  const { configService, nativeLog, space } = opened;
  const logger = space.scope('calendar-db');
  logger.info('open', { tables: 5 });
  logger.debug('not for the native log');
  logger.error('failed');
  // Two of the three lines are expected, since debug is not passed on. Waiting for the last one
  // also means that the checks for silence below come after the logging.
  await vi.waitFor(() => expect(nativeLog).toHaveLength(2));
  expect(nativeLog[0]).toMatch(/^\[CLND\] \[1\.2\] \S+ \[I\]: \[WW\] 💽 CALENDAR DB open\. \{"tables":5\}$/);
  expect(nativeLog[1]).toMatch(/\[E\]: \[WW\] 💽 CALENDAR DB failed$/);
  expect(print).not.toHaveBeenCalled();
  expect(await readDeviceLog(opened)).toEqual([]);
  expect(LoggerSpace.get({ configService })).toBe(space);
  expect(space.scope('calendar-db')).toBe(logger);
});

it('keeps lines on the device until it is told to stop', async () => {
  const opened = openSpace('kept@korvalo.example');
  const { configService, nativeLog, space } = opened;
  // The settings have to be stored before the first line, which is what makes the space read them.
  await configService.setConfig('logger', loggerConfigRegistry.setup({ persisted: true }));
  const logger = space.scope('unknown area');
  logger.error('first');
  await vi.waitFor(async () => expect(await readDeviceLog(opened)).toHaveLength(1));
  await space.disposePersistedLogsWrite();
  logger.error('second');
  // Disposal stops the device log alone. Once the second line has reached the native log, the
  // device must still hold one entry.
  await vi.waitFor(() => expect(nativeLog).toHaveLength(2));
  expect(nativeLog[1]).toMatch(/\[E\]: \[WW\] second$/);
  expect(await readDeviceLog(opened)).toHaveLength(1);
});
