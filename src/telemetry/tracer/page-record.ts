import type { TracerErrorStore } from './error-store';
import type { TracerLogBuffer } from './log-buffer';

export const TRACER_VERSION = '2.1.0';

interface TracerInstance {
  /** Each is created once. */
  inner: {
    log?: TracerLogBuffer;
    errors?: TracerErrorStore;
    /** Stops listening. */
    pageErrors?: () => void;
    errorUploader?: { forceUpload(): void };
    sessionUploader?: { setCrashed(): void };
  };
  /** What callers reach, by name. */
  modules: Record<string, unknown>;
  version: string;
}

interface TracerRecord {
  instance: { tracerMain?: TracerInstance };
  storage?: Pick<Storage, 'getItem' | 'setItem' | 'removeItem'>;
  sessionId?: string;
  /** Ends of mutes that were looked up, by feature; null once there is none any more. */
  mutes: Map<string, number | null>;
}

declare global {
  interface Window {
    TracerSDK_2_1_x?: TracerRecord;
  }
}

function createRecord(): TracerRecord {
  return { instance: {}, mutes: new Map() };
}

const ownRecord = createRecord();

/** One for the page, however many copies of the tracer run there. */
export function getTracerRecord(): TracerRecord {
  if (typeof window === 'undefined') return ownRecord;
  window.TracerSDK_2_1_x ??= createRecord();
  return window.TracerSDK_2_1_x;
}

export function getTracerInstance(): TracerInstance {
  const { instance } = getTracerRecord();
  instance.tracerMain ??= { inner: {}, modules: {}, version: TRACER_VERSION };
  return instance.tracerMain;
}

/** Fails when there is one of that name: two would report everything twice. */
export function addTracerModule(name: string, module: unknown): void {
  const { modules } = getTracerInstance();
  if (name in modules) throw new Error(`Tracer module "${name}" was already initialized`);
  modules[name] = module;
}
