import { tryOr } from '@/foundation/functions';
import { hasKey, isString } from '@/foundation/guards';
import { coreLoggerDispatchError } from '@/foundation/page';
import { Tag } from '../../errors/tag';
import type { KeeperContext } from '../keeper-context';
import { getNow } from '../timers/get-now';
import { getDeviceInformation } from './network-information';
import { getIdlePrefix, getSpeedLabel } from './speed-label';

export interface AppReady {
  /** Without an error the app is ready. Only the first call counts. */
  report: (error?: unknown) => void;
  getState: () => 'ready' | 'ready-err' | 'noready';
  /** Reports an app that takes longer than this. */
  expectWithin: (timeoutMs: number) => void;
}

/** An error that cannot be written would cost its whole report. */
function getWritable(error: unknown): unknown {
  return tryOr(
    () => {
      JSON.stringify(error);
      return error;
    },
    (failure) => new Error(`AppReady "${failure}" failed`),
  );
}

function getErrorName(error: unknown): string {
  if (hasKey(error, 'requireType') && isString(error.requireType)) return error.requireType;
  return hasKey(error, 'name') && isString(error.name) ? error.name : 'unk';
}

export function createAppReady({ system, firstHidden }: KeeperContext, onReady: () => void): AppReady {
  const createdAt = Date.now();
  let state: ReturnType<AppReady['getState']> = 'noready';

  return {
    getState: () => state,

    report(given) {
      if (state !== 'noready') return;
      state = given ? 'ready-err' : 'ready';
      const now = getNow();
      const group = system.group('pk-app-ready', 0, true);
      if (given) {
        const error = getWritable(given);
        group.add('fail', 0, now);
        coreLoggerDispatchError(error, undefined, { category: 'app-err', tag: Tag.Self });
        group.add(`error_${getErrorName(error)}`, 0, now);
      } else {
        const prefix = getIdlePrefix(now, firstHidden);
        group.add('success', 0, now);
        group.add(`${prefix}total`, 0, now);
        group.add(`${prefix}score_${getSpeedLabel(now)}`, 0, now);
      }
      group.stop(now);
      onReady();
    },

    expectWithin(timeout) {
      setTimeout(() => {
        if (state !== 'noready' || getNow() >= firstHidden.time) return;
        const detail = {
          loadTime: Date.now() - createdAt,
          timeout,
          effectiveType: getDeviceInformation().connection?.effectiveType ?? '<<unk>>',
          hidden: document.hidden,
          visState: document.visibilityState,
          now: getNow(),
        };
        coreLoggerDispatchError(`AppTimeout: ${timeout}`, detail, {
          category: 'app-timeout',
          tag: Tag.Ignore,
        });
      }, timeout);
    },
  };
}
