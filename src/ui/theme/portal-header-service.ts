/*
 * Passes calls on to the object that a hosting portal puts into the page global `__PH`, and can
 * wait for it where it arrives late. The latest colour theme is remembered, to be sent again once
 * the header is there.
 */
import { once } from 'es-toolkit';
import { ENABLE_ASYNC_PORTAL } from '@/config/constants';
import { getMember, hasKey, isFunction } from '@/foundation/guards';
import { getPageGlobal } from '@/foundation/page';

/**
 * The header is looked up anew at each call, so one that arrives later is found. Without it, or
 * without the method, the result is `undefined`.
 */
function callHeader(method: string, ...args: unknown[]): unknown {
  const header = getPageGlobal('__PH');
  const call = getMember(header, method);
  return isFunction(call) ? Reflect.apply(call, header, args) : undefined;
}

/** The header of a portal that hosts the calendar; most pages have none. */
export class PortalHeaderService {
  static readonly PORTAL_READY_EVENT = 'portalNavigationInitialized';
  static readonly get = once(() => new PortalHeaderService());
  private readiness: Promise<void> | undefined;
  private lastColorTheme: string | undefined;

  isReady(): boolean {
    return Boolean(getPageGlobal('__PH'));
  }

  ready(): Promise<void> {
    // All callers share one promise, and so one listener on the window.
    this.readiness ??= ENABLE_ASYNC_PORTAL && !this.isReady() ? waitForHeader() : Promise.resolve();
    return this.readiness;
  }

  async getSearchPlaceholder(): Promise<unknown> {
    return callHeader('getSearchPlaceholder');
  }

  setColorTheme(name: string): void {
    this.lastColorTheme = name;
    callHeader('setColorTheme', name);
    if (!ENABLE_ASYNC_PORTAL || this.isReady()) return;
    // Reads the field, not `name`: after `a` and then `b` the late header is told `b` both times,
    // never an outdated `a`.
    void this.ready().then(() => callHeader('setColorTheme', this.lastColorTheme));
  }
}

function waitForHeader(): Promise<void> {
  return new Promise((resolve) => {
    window.addEventListener(PortalHeaderService.PORTAL_READY_EVENT, function listen(event) {
      const detail = getMember(event, 'detail');
      // Other statuses leave the listener in place, which `once: true` would not. Until a success
      // the promise stays pending; it never rejects.
      if (!hasKey(detail, 'status') || detail.status !== 'success') return;
      window.removeEventListener(PortalHeaderService.PORTAL_READY_EVENT, listen);
      resolve();
    });
  });
}
