import { once } from 'es-toolkit';
import { ZUNTAL_B_INIT_TMOUT } from '@/config/constants';
import { createOpenPromise, sleep } from '@/foundation/async';
import { isNumber, isString } from '@/foundation/guards';
import {
  braldenSuperappBridge,
  ZuntalPlatformAction,
  type ZuntalSubscription,
  zuntalBridge,
} from './zuntal-bridge';

interface ZuntalRequest {
  action: string;
  payload?: unknown;
  /** Runs instead when there is no messenger. */
  fallback?: () => void;
  defaultValue?: unknown;
}

const simulatedAnswerMs = 1000;

/** Finds out whether a messenger hosts the page, and speaks to it only if one does. */
export class ZuntalBridgeService {
  static readonly get = once(() => new ZuntalBridgeService());
  readonly bridge = zuntalBridge;
  readonly braldenSuperappBridge = braldenSuperappBridge;
  /** False until `init` has decided. */
  exists = false;
  /** For developers: the silent token fails, after so many milliseconds if it is a number. */
  simulatedTokenError: boolean | number = false;
  private readonly readiness = createOpenPromise<void>();

  async init(): Promise<boolean> {
    const markReady = () => {
      this.readiness.resolve();
      return true;
    };
    // A refusal shows as well as an answer that somebody is there.
    const answered = this.bridge
      .send(ZuntalPlatformAction.LoadingCompleted, { ok: true })
      .then(markReady, markReady);
    this.exists = await Promise.race([answered, sleep(ZUNTAL_B_INIT_TMOUT).then(() => false)]);
    return this.exists;
  }

  async send({ action, payload, fallback, defaultValue }: ZuntalRequest): Promise<unknown> {
    if (this.exists) return this.bridge.send(action, payload);
    fallback?.();
    return defaultValue;
  }

  /** Takes effect when the messenger has answered, however late. */
  async subscribe(wish: {
    action: string;
    callback: (payload: unknown) => void;
  }): Promise<ZuntalSubscription> {
    await this.readiness.promise;
    return this.bridge.subscribe(wish.action, wish.callback);
  }

  /** The empty text says that silent sign-on is switched off. */
  async getSilentToken(): Promise<string | null> {
    const simulated = this.simulatedTokenError;
    if (simulated !== false) {
      await sleep(isNumber(simulated) ? simulated : simulatedAnswerMs);
      return null;
    }
    const answer = await this.bridge.send(ZuntalPlatformAction.GetAuth, {});
    return isString(answer) ? answer : null;
  }
}
