/** Stands in where the platform cannot cancel: its signal never fires. */
class UnsupportedAbortController {
  readonly signal = Object.assign(new EventTarget(), {
    aborted: false,
    reason: undefined,
    onabort: null,
    throwIfAborted(): void {},
  }) as AbortSignal;

  abort(): void {
    throw new Error('AbortController not implemented, use polyfill');
  }
}

export const AbortCtrl: new () => AbortController =
  typeof AbortController === 'function' ? AbortController : UnsupportedAbortController;
