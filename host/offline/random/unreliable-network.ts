import type { FetchResult } from '@apollo/client/core';
import { sleep } from '@/foundation/async';
import { AbortedByController } from '@/foundation/errors';
import type { Transport } from '@/offline/layer/testing';
import { networkError } from '../testing/open-device';
import type { Dice } from './dice';
import { type RecordedServer, readChangeId } from './recorded-server';

/** After these the same request may get through. */
const PASSING_MISHAPS = [
  'dropped',
  'lost answer',
  'foreign page',
  'foreign page afterwards',
  'refused token',
  'server error',
  'nothing said',
  'slow',
] as const;
const MISHAPS = [...PASSING_MISHAPS, 'refusal'] as const;
type Mishap = (typeof MISHAPS)[number];

const CHANGE_NAMES = ['CreateEvent', 'UpdateEvent', 'DeleteEvent', 'ReactEvent'];

/** Meets one change, all of a kind or all there are, each time that they are sent. */
interface Trouble {
  mishap: Mishap;
  changeId?: number;
  operationName?: string;
}

/** Longer than anybody waits: the request arrives when it has been given up. */
const SLOW_MS = 70_000;

const FOREIGN_STATUSES = [200, 302, 400, 401, 403, 404, 413, 429, 500, 502, 503];

function answerWith(message: string, type: string): FetchResult {
  return { data: null, errors: [{ message, extensions: { type } }] };
}

export class UnreliableNetwork {
  isUp = true;
  /** Of a hundred changes. Queries meet a third as many, so that syncs get through while changes wait. */
  mishaps = 0;
  underWay = 0;
  trouble: Trouble | undefined;
  /** Changes that were turned down in the server's name. It would not then run an older copy of the request. */
  private readonly turnedDown = new Set<number | undefined>();

  constructor(
    private readonly dice: Dice,
    private readonly server: RecordedServer,
    private readonly onMishap: (mishap: Mishap, changeId: number | undefined) => void,
  ) {}

  /** The ids are those of the next changes. */
  startTrouble(ids: readonly number[]): void {
    const { dice } = this;
    const scope = dice.pick([{ changeId: dice.pick(ids) }, { operationName: dice.pick(CHANGE_NAMES) }, {}]);
    this.trouble = { ...scope, mishap: dice.pick(PASSING_MISHAPS) };
  }

  /** A request that is given up travels on all the same. */
  readonly send: Transport = (request) =>
    new Promise((resolve, reject) => {
      if (request.signal?.aborted) throw new AbortedByController();
      request.signal?.addEventListener('abort', () => reject(new AbortedByController()));
      this.underWay += 1;
      void this.carry(request)
        .then(resolve, reject)
        .then(() => {
          this.underWay -= 1;
        });
    });

  private async carry(request: Parameters<Transport>[0]): Promise<FetchResult> {
    const { dice } = this;
    const changeId = readChangeId(request);
    const byChance = dice.percent(this.mishaps / (changeId === undefined ? 3 : 1))
      ? dice.pick(MISHAPS)
      : undefined;
    const mishap = this.getTrouble(request.operationName, changeId) ?? byChance;
    if (mishap) this.onMishap(mishap, changeId);
    await sleep(mishap === 'slow' ? SLOW_MS : dice.pick([1, 20, 300]));
    if (!this.isUp || mishap === 'dropped') throw networkError();
    if (mishap === 'slow' && changeId !== undefined && this.turnedDown.has(changeId)) throw networkError();
    if (mishap === 'refusal') this.turnedDown.add(changeId);
    if (mishap === 'foreign page') throw this.makeForeignPage();
    if (mishap === 'refused token') return answerWith('no_auth', 'unauthorized');
    if (mishap === 'server error') return answerWith('internal', 'internal');
    if (mishap === 'nothing said')
      return changeId === undefined ? answerWith('canceled', 'canceled') : { data: null };
    if (mishap === 'refusal') return answerWith('forbidden', 'forbidden');

    const answer = await this.server.ask(request);
    await sleep(dice.pick([1, 20, 300, 1500]));
    if (!this.isUp || mishap === 'lost answer') throw networkError();
    if (mishap === 'foreign page afterwards') throw this.makeForeignPage();
    return answer;
  }

  private getTrouble(operationName: string, changeId: number | undefined): Mishap | undefined {
    const { trouble } = this;
    if (!trouble || changeId === undefined) return undefined;
    const isMet =
      (trouble.changeId ?? changeId) === changeId &&
      (trouble.operationName ?? operationName) === operationName;
    return isMet ? trouble.mishap : undefined;
  }

  /** Of a gateway or a hotel. */
  private makeForeignPage(): Error {
    const statusCode = this.dice.pick(FOREIGN_STATUSES);
    return Object.assign(new Error('Unexpected token <'), { statusCode, bodyText: '<html></html>' });
  }
}
