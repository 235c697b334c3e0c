import type { FetchResult } from '@apollo/client/core';
import { sleep } from '@/foundation/async';
import { AbortedByController } from '@/foundation/errors';
import type { Transport } from '@/offline/layer/testing';
import { networkError } from '../testing/open-device';
import type { Dice } from './dice';
import { type RecordedServer, readChangeId } from './recorded-server';

const MISHAPS = [
  'dropped',
  'lost answer',
  'bad gateway',
  'bad gateway afterwards',
  'refused token',
  'server error',
  'refusal',
  'slow',
] as const;

/** Longer than anybody waits: the request arrives when it has been given up. */
const SLOW_MS = 70_000;

function badGateway(): Error {
  return Object.assign(new Error('Bad gateway'), { statusCode: 502 });
}

function answerWith(message: string, type: string): FetchResult {
  return { data: null, errors: [{ message, extensions: { type } }] };
}

export class UnreliableNetwork {
  isUp = true;
  /** Of a hundred changes. Queries meet a third as many, so that syncs get through while changes wait. */
  mishaps = 0;
  underWay = 0;
  /** Changes that were turned down in the server's name. It would not then run an older copy of the request. */
  private readonly turnedDown = new Set<number | undefined>();

  constructor(
    private readonly dice: Dice,
    private readonly server: RecordedServer,
    private readonly onMishap: (mishap: (typeof MISHAPS)[number], changeId: number | undefined) => void,
  ) {}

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
    const mishap = dice.percent(this.mishaps / (changeId === undefined ? 3 : 1))
      ? dice.pick(MISHAPS)
      : undefined;
    if (mishap) this.onMishap(mishap, changeId);
    await sleep(mishap === 'slow' ? SLOW_MS : dice.pick([1, 20, 300]));
    if (!this.isUp || mishap === 'dropped') throw networkError();
    if (mishap === 'slow' && changeId !== undefined && this.turnedDown.has(changeId)) throw networkError();
    if (mishap === 'server error' || mishap === 'refusal') this.turnedDown.add(changeId);
    if (mishap === 'bad gateway') throw badGateway();
    if (mishap === 'refused token') return answerWith('no_auth', 'unauthorized');
    if (mishap === 'server error') return answerWith('internal', 'internal');
    if (mishap === 'refusal') return answerWith('forbidden', 'forbidden');

    const answer = await this.server.ask(request);
    await sleep(dice.pick([1, 20, 300, 1500]));
    if (!this.isUp || mishap === 'lost answer') throw networkError();
    if (mishap === 'bad gateway afterwards') throw badGateway();
    return answer;
  }
}
