import { IS_ANDROID_BUNDLE } from '@/config';

/** The native side passes what it likes. */
export type NativeHandler = (...args: unknown[]) => unknown;

/** The object on which the native side calls the page's functions by name. */
export function getExternalRouter(): NonNullable<typeof globalThis.ExternalRouter> {
  globalThis.ExternalRouter ??= {};
  return globalThis.ExternalRouter;
}

/** Gives the text by which the native side calls the function; Android runs that text as it stands. */
export function installHandler(name: string, handler: NativeHandler): string {
  getExternalRouter()[name] = handler;
  return IS_ANDROID_BUNDLE ? `${name}()` : name;
}
