import type { ObservableQuery, OperationVariables } from '@apollo/client/core';
import type { GraphqlClient } from '@/client/graphql';
import { isOfflineDataEmpty } from '../link/graphql-results';
import type { MetaService } from '../meta/meta-service';
import type { OfflineContext } from '../offline-platform';

export type ScreenQuery = Pick<ObservableQuery, 'query' | 'variables'>;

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
