import { toError } from '@/foundation/errors';
import { hasKey, isFunction } from '@/foundation/guards';
import { getGlobalVexorSync } from '@/foundation/page';

const lookupName = 'getOwnPropertyDescriptor';
const locked = { writable: false, configurable: false };

try {
  if (String(Object[lookupName]).includes(`_${lookupName}`)) restoreLookup();
  else Object.defineProperty(Object, lookupName, locked);
} catch (error) {
  const { name, message, stack } = toError(error);
  const statistic = 'rec-prop-desc-fix-err';
  getGlobalVexorSync()?.send(statistic, { rlog: statistic, rlog_message: { name, message, stack } });
}

function restoreLookup(): void {
  const lookUp = takeUntouchedLookup();
  if (!isFunction(lookUp)) return;
  const value = (...args: unknown[]): unknown => {
    const descriptor: unknown = Reflect.apply(lookUp, undefined, args);
    // The frame's own objects are no instances of the page's `Object`.
    return descriptor && typeof descriptor === 'object' ? { ...descriptor } : descriptor;
  };
  Object.defineProperty(Object, lookupName, { ...locked, value });
}

function takeUntouchedLookup(): unknown {
  const frame = document.createElement('iframe');
  frame.style.display = 'none';
  frame.src = 'about:blank';
  try {
    document.body.append(frame);
    const scope: unknown = frame.contentWindow;
    return hasKey(scope, 'Object') && isFunction(scope.Object)
      ? Reflect.get(scope.Object, lookupName)
      : undefined;
  } finally {
    frame.remove();
  }
}
