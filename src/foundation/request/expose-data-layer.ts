import { defineErrorJson } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import { isFunction, isString } from '@/foundation/guards';
import { createRevisionPrinter } from '../models/transactions/print-revisions';
import { plexolog } from './log/plexolog';
import { request } from './request';

type Executor<T> = ConstructorParameters<typeof Promise<T>>[0];

function defineHidden(target: object, name: string, value: unknown): void {
  Object.defineProperty(target, name, { value, configurable: true, writable: true });
}

/** Logs what the executor does in a scope of its own, and the callbacks of the promise below it. */
function createLoggedPromise<T>(labelOrExecutor: string | Executor<T>, executor?: Executor<T>): unknown {
  const label = isString(labelOrExecutor) ? labelOrExecutor : 'promise';
  const execute = isString(labelOrExecutor) ? executor : labelOrExecutor;
  const scope = plexolog.scope(`[[${label}]]`);
  return scope.call(() => new Promise(execute ?? noop));
}

/**
 * Makes the log reachable for whoever inspects the page: as the globals `logger` and `plexolog`, from every function
 * and as a logged promise; test tools find the test answers as `requestMock`. Errors get a JSON form, without which
 * they would be logged as empty records.
 */
export function exposeDataLayer(): void {
  plexolog.printRevisions = createRevisionPrinter(plexolog);
  defineErrorJson();
  defineHidden(Function.prototype, 'logger', function (this: unknown, label: string, args?: unknown) {
    return isFunction(this) ? plexolog.wrap(label, args, this) : this;
  });
  defineHidden(Promise, 'Log', createLoggedPromise);
  Object.assign(globalThis, {
    logger: plexolog,
    plexolog,
    setTimeoutLog: noop,
    setIntervalLog: noop,
    requestMock: request.mock,
  });
}
