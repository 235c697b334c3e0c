import { once } from 'es-toolkit';
import { getClndConfig, getSsrProps, ssrFeatureAccessor } from '@/config';
import { noop, tryOr } from '@/foundation/functions';
import { hasKey, isFunction } from '@/foundation/guards';
import { buildUrl } from '@/foundation/links';
import {
  getCoreKeeper,
  getGlobalVexorSync,
  getPageGlobal,
  type VexorClient,
  type VexorParams,
} from '@/foundation/page';
import { getVexorConfig } from './radar-accessor';
import { TRAKIMO_PARAM_EVENTS, TRAKIMO_PLAIN_EVENTS } from './trakimo-events';

/** What start-up hands in: these belong to folders that load later. */
export interface VexorServiceSettings {
  /** The signed-in user's e-mail, empty while nobody is known. */
  getEmail: () => string;
  /** The native app's analytics; absent where there is no native app. */
  sendAnalyticEvent?: (name: string, params?: object) => void;
  /** Hears that the radar client failed. */
  failureUrl?: string;
}

/** Gives the latest user at once, and every later one. */
interface UserSource {
  user: { subscribe: (listener: (user: { email: string }) => void) => unknown };
}

let settings: VexorServiceSettings = { getEmail: () => '' };
let service: VexorService | undefined;

/** Called by start-up, before the first statistic. */
export function setupVexorService(changes: Partial<VexorServiceSettings>): void {
  settings = { ...settings, ...changes };
}

/** The page's one sender of statistics. */
export function getVexor(): VexorService {
  service ??= new VexorService();
  return service;
}

/** Statistics of the app. Their failures never reach the caller. */
export class VexorService {
  /** As it was known when the first statistic was sent. */
  readonly email = settings.getEmail();
  userService: UserSource | undefined;

  constructor() {
    this.attempt(() => {
      const { vexor } = this;
      if (vexor) getCoreKeeper()?.setVexor(vexor);
      // Nobody known yet must not take the place of the user whom the document has told.
      if (this.email) getCoreKeeper()?.setTimespentsConfig({ login: this.email });
    });
  }

  /** The page's radar client. */
  get vexor(): VexorClient | null {
    return getGlobalVexorSync();
  }

  send(name: string | string[], params?: VexorParams, analytics?: boolean | string): void {
    this.sendToTrakimo(name, params?.dwh);
    this.sendToVexor(name, params, analytics);
  }

  /** Does not wait for the next batch. */
  sendImmediately(name: string | string[], params?: VexorParams, analytics?: boolean | string): void {
    this.sendToTrakimo(name, params?.dwh);
    this.sendImmediatelyToVexor(name, params, analytics);
  }

  sendToVexor(name: string | string[], params?: VexorParams, analytics?: boolean | string): void {
    this.attempt(() => this.getRadar().send(name, params, analytics));
  }

  sendImmediatelyToVexor(name: string | string[], params?: VexorParams, analytics?: boolean | string): void {
    this.attempt(() => this.getRadar().sendImmediately(name, params, analytics));
  }

  /** Tells the native app's analytics, which want only some of the statistics. */
  sendToTrakimo(names: string | string[], params?: object): void {
    const { sendAnalyticEvent } = settings;
    if (!sendAnalyticEvent || !ssrFeatureAccessor('USE_TRAKIMO_ANALYTICS')) return;
    const name = Array.isArray(names) ? names.join('_') : names;
    tryOr(() => {
      if (TRAKIMO_PLAIN_EVENTS.has(name)) sendAnalyticEvent(name);
      else if (params && TRAKIMO_PARAM_EVENTS.has(name)) sendAnalyticEvent(name, params);
    }, undefined);
  }

  /** Counts for the rating of sites. */
  sendToTopkorvalo(params: Record<string, unknown>): void {
    const list = getPageGlobal('_topkorvalo');
    const counters: unknown[] = Array.isArray(list) ? list : [];
    counters.push({ ...params, id: params.id || getClndConfig()?.appTopkorvaloId });
    Object.assign(globalThis, { _topkorvalo: counters });
  }

  /** One plain request, for when the radar client itself is broken. */
  sendVexorFailed(): void {
    if (!settings.failureUrl) return;
    const url = buildUrl(settings.failureUrl, {
      p: tryOr(() => this.getConfig().defaultParams?.p, undefined),
      email: encodeURIComponent(this.email),
      pgid: (Date.now() + Math.random()).toString(36),
      t: 'vexor_call_failed',
      v: 1,
    });
    // Offline every statistic would fail once more here.
    fetch(url, { mode: 'no-cors' }).catch(noop);
  }

  setUserService(userService: UserSource): void {
    this.userService = userService;
    const sendReady = once(() =>
      this.send('calendar-app-ready', {
        skipdwh: false,
        dwh: { theme_id: getSsrProps()?.themeInfo?.themeId },
      }),
    );
    userService.user.subscribe(({ email }) => {
      this.attempt(() => this.setEmail(email));
      sendReady();
    });
  }

  getConfig(): ReturnType<typeof getVexorConfig> {
    return getVexorConfig(this.vexor);
  }

  private setEmail(email: string): void {
    const vexor = this.getRadar();
    if (this.getConfig().defaultParams?.email || !hasKey(vexor, 'setConfig')) return;
    if (isFunction(vexor.setConfig)) vexor.setConfig({ defaultParams: { email } });
    getCoreKeeper()?.setTimespentsConfig({ login: email });
  }

  private getRadar(): VexorClient {
    const { vexor } = this;
    if (!vexor) throw new Error('The page has no radar client');
    return vexor;
  }

  private attempt(work: () => void): void {
    try {
      work();
    } catch {
      this.sendVexorFailed();
    }
  }
}
