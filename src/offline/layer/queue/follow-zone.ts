import type { DefaultContext } from '@apollo/client/core';
import type { GraphqlClient } from '@/client/graphql';
import { type EventInput, UserQuery } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { countDaysAhead, turnRule } from '@/foundation/dates';
import { markBackendSync } from '@/offline/backend/operations';
import { timezoneSettingsState } from '@/ui/state';

type RuledPart = Partial<Pick<EventInput, 'recurrence'>>;

/** Of a new event, or of a change that gives one another rule. */
interface RuledChange {
  input?: RuledPart & Partial<Pick<EventInput, 'from' | 'fullDay'>>;
  event?: Partial<Pick<EventInput, 'from' | 'fullDay'>>;
  recurrenceInput?: RuledPart;
  turnInput?: RuledPart;
}

/**
 * A rule names its days by the clocks of the account, and another device may have moved that to another zone while the
 * change was waiting: Thursday evening in Moscow is Friday in Vladivostok. Gives the variables with the rule as it is
 * called there. By the same clocks the page has to read what the server says of a series. Fails when nobody answers.
 */
export async function followZone(
  client: GraphqlClient,
  variables: Record<string, unknown>,
  timezone: string,
  context: DefaultContext,
): Promise<Record<string, unknown>> {
  const current = await client
    .query({ query: UserQuery, variables: markBackendSync({}), fetchPolicy: 'no-cache', context })
    .then(
      ({ data }) => data.user?.timezone.name,
      (error: unknown) => {
        // A refusal to tell is no verdict on the change.
        if (!getRefusalType(error)) throw error;
        return undefined;
      },
    );
  if (!current) return variables;
  timezoneSettingsState.set(() => ({ timezone: current }));
  const { input, event, recurrenceInput, turnInput }: RuledChange = variables;
  const { from, fullDay } = input ?? event ?? {};
  if (!from || fullDay) return variables;
  const days = countDaysAhead(new Date(from), current, timezone);
  if (days === 0) return variables;
  const turn = <P extends RuledPart>(part: P | undefined) =>
    part?.recurrence ? { ...part, recurrence: turnRule(part.recurrence, days) ?? part.recurrence } : part;
  return {
    ...variables,
    input: turn(input),
    recurrenceInput: turn(recurrenceInput),
    turnInput: turn(turnInput),
  };
}
