import type { FetchResult, Operation, OperationVariables } from '@apollo/client/core';
import { areEventsKnown, type GraphqlClient, numberAnswer } from '@/client/graphql';
import { sleep } from '@/foundation/async';
import { isOfflineDataEmpty } from '../link/graphql-results';
import type { MetaService } from '../meta/meta-service';
import type { OfflineContext } from '../offline-platform';
import { type ScreenQuery, showOnScreens } from './show-on-screens';

/** Of which times the device holds the events. */
export class CopyReach {
  constructor(
    private readonly client: GraphqlClient,
    private readonly meta: MetaService,
    private readonly context: Pick<OfflineContext, 'unsentFlag'>,
  ) {}

  /** How much of a time is on the device. Outside the synced months it is what somebody has looked at. */
  async get(variables: OperationVariables | undefined): Promise<'none' | 'partial' | 'whole'> {
    const { bound } = (await this.meta.getSyncInfo()).caldav;
    if (!bound) return 'none';
    const isOutside = Date.parse(variables?.from) < bound.past || Date.parse(variables?.to) > bound.future;
    return isOutside ? 'partial' : 'whole';
  }

  /** Has the cache take the device's events for what they are: where the copy ends, a part. */
  async limit({ variables }: Operation, result: FetchResult, question: number): Promise<void> {
    if (!result.data?.events || (await this.get(variables)) === 'whole') return;
    const { past, future } = (await this.meta.getSyncInfo()).caldav.bound ?? { past: 0, future: 0 };
    const from = Math.max(Date.parse(variables.from), past);
    const to = Math.min(Date.parse(variables.to), future);
    numberAnswer(result, question, { from, to });
  }

  /**
   * Tells whether the device's result counts as the answer. A part of the events does not, or the rest of those days would
   * pass for free: it is shown here, while the server is asked. The strip's dots say nothing of free hours.
   */
  async acceptOrShow(operation: Operation, result: FetchResult): Promise<boolean> {
    const { operationName, query, variables } = operation;
    if (isOfflineDataEmpty(operation, result)) return this.isKnownEmpty({ query, variables });
    if (operationName !== 'FetchEvents') return true;
    const reach = await this.get(variables);
    const { from, to, calendars } = variables;
    const isSeenWhole = () => areEventsKnown(this.client.cache, { from, to, calendars });
    if (reach === 'whole' || (reach === 'partial' && isSeenWhole())) return true;
    const data = result.data ?? {};
    if (!(await this.isBehind({ query, variables }, data)))
      await showOnScreens(this.client, { query, variables }, data);
    // A failure calls off what the client is about to tell the screens.
    await sleep(0);
    return false;
  }

  /**
   * Whether nothing on the device means that there is nothing. Where the copy ends, nobody may have looked yet; but what
   * a screen shows already may have lost its last event.
   */
  async isKnownEmpty({ query, variables }: ScreenQuery): Promise<boolean> {
    const reach = await this.get(variables);
    return reach === 'partial' ? this.client.readQuery({ query, variables }) !== null : reach === 'whole';
  }

  /** Whether there may be events of that time, or the screen has them already, that the device's answer lacks. */
  async isBehind({ query, variables }: ScreenQuery, answer: { events?: unknown[] }): Promise<boolean> {
    if (isOfflineDataEmpty({ query }, { data: answer }))
      return !(await this.isKnownEmpty({ query, variables }));
    const shown: typeof answer | null = this.client.readQuery({ query, variables });
    const isShorter = (answer.events?.length ?? 0) < (shown?.events?.length ?? 0);
    // A change made here, which waits, may have taken one away.
    return isShorter && !this.context.unsentFlag.get() && (await this.get(variables)) === 'none';
  }
}
