import { withTimeout } from '@/foundation/async';
import { listen } from '@/foundation/functions';
import { buildUrl } from '@/foundation/links';
import { canReload, coreLoggerDispatchKnownError, pageConsole } from '@/foundation/page';
import { locationService } from '@/navigation';
import { type BuildInfo, readBuild } from './build-info';
import { decideChange } from './decide-change';

type Visibility = 'visible' | 'hidden';

export interface ReleaseDetectorOptions {
  /** Also its key in the session storage. */
  name?: string;
  disabled?: boolean;
  /** Without it a new build is only reported. */
  allowReloadPage?: boolean;
  /** The build that runs. */
  info?: BuildInfo;
  manifestUrl?: string;
  polling?: Partial<Record<Visibility, { minFrequency: number }>>;
  metrics?: { send(name: string): void; sendImmediately(name: string): void };
  /** Whether the page asks when it gets into that state. */
  updateOnVisibilityChange?: Partial<Record<Visibility, boolean>>;
  verbose?: boolean;
  errorLogName?: string;
  /** How long a visible page must have been left alone before it reloads. */
  minIdleTime?: number;
  /** The page does not reload while this holds, nor in the background: the user will come back to it. */
  isUserBusy?: () => boolean;
  /** The least time between two requests. */
  minUpdateFrequency?: number;
  /** A reload waits for the first and a random share of the second, so that not all pages come at once. */
  reloadDelayWindow?: [base: number, spread: number];
  reloadPage?: () => void;
}

const defaultPeriodMs = 5000;
const manifestTimeoutMs = 20_000;
/** A request begins a moment after the tick that asks for it; the next tick must not count that against it. */
const tickSlackMs = 1000;
const activityEvents = ['keypress', 'mouseover', 'touchend'];

const getVisibility = (): Visibility => (document.visibilityState === 'visible' ? 'visible' : 'hidden');

/** Notices that another build has been published, and reloads the page when that disturbs nobody. */
export class ReleaseDetector {
  private fetchQueue = Promise.resolve();
  private fetchStartTime = Date.now();
  private fetchLastTime = Date.now();
  private lastActivityTime = Date.now();
  private readonly timers = new Map<string, ReturnType<typeof setTimeout>>();
  private listeners: (() => void)[] = [];
  private changed = false;
  private reloaded = false;

  constructor(private opts: ReleaseDetectorOptions = {}) {
    this.setOptions({});
  }

  setOptions(changes: ReleaseDetectorOptions): void {
    this.opts = { ...this.opts, ...changes };
    this.stop();
    if (this.opts.disabled || this.reloaded) return;
    this.sendMetric('reinit');
    this.poll('visible');
    this.poll('hidden');
    this.listen(activityEvents, () => this.touch());
    this.repeat('idle', this.opts.minIdleTime ?? defaultPeriodMs, () => this.check());
    this.listen('visibilitychange', () => {
      const visibility = getVisibility();
      if (this.opts.updateOnVisibilityChange?.[visibility]) void this.fetchData(`visibility-${visibility}`);
    });
  }

  touch(): void {
    this.lastActivityTime = Date.now();
  }

  /** Asks for the published build, after all requests before. Never fails. */
  fetchData(initiator: string): Promise<void> {
    this.fetchQueue = this.fetchQueue.then(async () => {
      await this.fetchManifest(initiator).catch(() => this.sendMetric('fail-fetch'));
      this.fetchLastTime = Date.now();
    });
    return this.fetchQueue;
  }

  /** Draws the moment of the reload anew, if one is due. */
  check(): void {
    if (!this.changed || this.reloaded) return;
    const [base, spread] = this.opts.reloadDelayWindow ?? [4000, 8000];
    this.repeat('reload', base + spread * Math.random(), () => void this.reloadIfIdle());
  }

  private poll(visibility: Visibility): void {
    const period = this.opts.polling?.[visibility]?.minFrequency;
    if (!period) return;
    const initiator = `polling-${visibility}`;
    this.repeat(initiator, period, () => {
      if (getVisibility() !== visibility) return;
      if (Date.now() - this.fetchStartTime < period - tickSlackMs) this.log(`Skip ${initiator}`);
      else void this.fetchData(initiator);
    });
  }

  private async fetchManifest(initiator: string): Promise<void> {
    const { disabled, manifestUrl, minUpdateFrequency = defaultPeriodMs } = this.opts;
    const isTooSoon = Date.now() - this.fetchLastTime < minUpdateFrequency;
    if (disabled || !manifestUrl || this.changed || this.reloaded || isTooSoon) {
      this.log('Skip fetch data', initiator);
      return;
    }
    this.log('Fetch data', initiator);
    this.fetchStartTime = Date.now();
    const manifest: unknown = await withTimeout(async () => {
      const response = await fetch(buildUrl(manifestUrl, { _: Date.now() }));
      if (!response.ok) throw new Error(`HTTP ${response.status} on ${manifestUrl}`);
      return response.json();
    }, manifestTimeoutMs);
    this.compare(readBuild(manifest));
    this.check();
  }

  private compare(next: BuildInfo): void {
    const { info: current, errorLogName } = this.opts;
    if (!current?.build || !next.build || !next.buildTime) {
      this.sendMetric(current?.build ? 'fail-build-next' : 'fail-build-current');
      return;
    }

    const sendMetric = (name: string) => this.sendMetric(name);
    const { isChanged, reason, error } = decideChange(current, next, { sessionKey: this.name, sendMetric });
    this.changed = isChanged;
    this.sendMetric(isChanged ? `build-changed-${reason}-ok` : `build-notchanged-${reason}`);
    if (error) {
      coreLoggerDispatchKnownError(
        'rls-detr',
        'Build change failed',
        { next, current, reason, error },
        errorLogName,
      );
    }
  }

  private isInUse(): boolean {
    const { disabled, isUserBusy, minIdleTime = 0 } = this.opts;
    const isAtHand = getVisibility() === 'visible' && Date.now() - this.lastActivityTime < minIdleTime;
    return Boolean(disabled || isUserBusy?.() || isAtHand);
  }

  private async reloadIfIdle(): Promise<void> {
    // A phone may have slept since, and lost its network without a word. The answer takes its time, too.
    if (this.isInUse() || !(await canReload()) || this.isInUse() || this.reloaded) {
      this.log("Skip check by 'minIdleTime'");
      return;
    }
    const { allowReloadPage, metrics, reloadPage = locationService.reload } = this.opts;
    this.reloaded = true;
    this.stop();
    this.log('Reload');
    metrics?.sendImmediately('rds-reload-start');
    if (allowReloadPage) reloadPage();
  }

  /** Takes the place of the task of that name. */
  private repeat(name: string, periodMs: number, task: () => void): void {
    clearTimeout(this.timers.get(name));
    const timer = setTimeout(() => {
      this.repeat(name, periodMs, task);
      task();
    }, periodMs);
    this.timers.set(name, timer);
  }

  private listen(types: string | string[], listener: () => void): void {
    this.listeners.push(listen(document, types, listener, { passive: true }));
  }

  private stop(): void {
    for (const timer of this.timers.values()) clearTimeout(timer);
    this.timers.clear();
    for (const remove of this.listeners) remove();
    this.listeners = [];
  }

  private get name(): string {
    return this.opts.name ?? 'release-detector';
  }

  private sendMetric(name: string): void {
    this.log(name);
    this.opts.metrics?.send(`rds-${name}`);
  }

  private log(...parts: string[]): void {
    if (this.opts.verbose) pageConsole.log(`[${this.name}]`, ...parts);
  }
}
