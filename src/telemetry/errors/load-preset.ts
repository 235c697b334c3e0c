import { listen, tryOr } from '@/foundation/functions';

const reloadDelayMs = 600_000;
/** Pages that start within this time share one file in the caches. */
const sharedMs = 360_000;

export interface PresetOptions {
  /** Where the presets lie; absent when a deployment has none. */
  baseUrl?: string;
  name: string;
  version: string;
  /** Key of the preset's version in the local storage. */
  versionKey: string;
  /** Of the script element: a later load replaces it. */
  elementId: string;
  crossOrigin: string | false;
  /** In place of the time, for the first load. */
  cacheKey?: string;
  /** Called when there is no preset, or none any more to wait for. */
  onEnd: () => void;
}

/** A preset is a script that runs in the page: it must come from where nobody can put another one in its place. */
function isSafe(baseUrl: string): boolean {
  const url = tryOr(() => new URL(baseUrl, location.href), null);
  return url?.protocol === 'https:' || url?.hostname === 'localhost';
}

/** Waits in the time that counts for a person: a hidden page does nothing, and makes up for it when it is shown. */
function runLater(work: () => void, delayMs: number): void {
  const due = Date.now() + delayMs;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const run = () => {
    stopListening();
    work();
  };
  const schedule = () => {
    clearTimeout(timer);
    if (!document.hidden) timer = setTimeout(run, Math.max(0, due - Date.now()));
  };
  const stopListening = listen(document, 'visibilitychange', schedule);
  schedule();
}

/** Loads the rules by which errors are sorted, and loads them anew while the page lives. */
export function startPresetLoading(options: PresetOptions): void {
  const { baseUrl, name, version, versionKey, elementId, crossOrigin, cacheKey, onEnd } = options;
  if (!baseUrl || !isSafe(baseUrl)) {
    onEnd();
    return;
  }

  const load = (isFirst: boolean) => {
    const now = Date.now();
    const presetVersion = tryOr(() => localStorage.getItem(versionKey), null) ?? version;
    const key = (isFirst && cacheKey) || `${now - (now % sharedMs)}-${isFirst ? 0 : now}`;
    const script = document.createElement('script');
    script.id = elementId;
    script.async = true;
    if (crossOrigin) script.crossOrigin = crossOrigin;
    script.src = `${baseUrl}/${name}.js?&v${version}&pv=${encodeURIComponent(presetVersion)}&f=${key}`;
    script.onerror = onEnd;
    // What came may be no preset but the page of something on the way.
    script.onload = onEnd;
    document.getElementById(elementId)?.remove();
    document.head.append(script);
    runLater(() => load(false), reloadDelayMs);
  };
  setTimeout(() => load(true));
}
