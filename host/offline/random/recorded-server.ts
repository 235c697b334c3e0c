/*
 * Opens a calendar world in a directory, puts two people in it and answers GraphQL requests in the
 * same process. Requests and answers are copied through JSON on the way, so a caller shares no
 * objects with the world. `ask` answers as the user unless another email is given, and `list` goes
 * the same way with a fixed query and turns the answer into the model's occurrences.
 */
import type { FetchResult } from '@apollo/client/core';
import { print } from '@apollo/client/utilities';
import { hasKey, isNumber } from '@/foundation/guards';
import { executeOperation } from '../../calendar/api/execute-operation';
import { JointChange } from '../../calendar/api/joint-change';
import { CalendarWorld } from '../../calendar/world/calendar-world';
import { createPerson } from '../../calendar/world/create-person';
import type { Occurrence } from './calendar-model';
import { COLLEAGUE, LIST, LIST_VARIABLES, toOccurrences, USER } from './requests';

interface Request {
  query: string;
  variables: object;
  requestId?: string;
}

/**
 * Gives undefined for a request without a number, and by that its users tell changes from queries.
 */
export function readChangeId({ variables }: Pick<Request, 'variables'>): number | undefined {
  return hasKey(variables, 'changeId') && isNumber(variables.changeId) ? variables.changeId : undefined;
}

/** The calendar server with two people on it. `onRun` hears of each change that it runs, in their order. */
export async function openRecordedServer(directory: string, onRun: (id: number, error?: string) => void) {
  const world = await CalendarWorld.open(directory);
  for (const email of [USER, COLLEAGUE]) await createPerson(world, { email });
  // Holds answers by identity, not by content, so two equal answers to two different requests
  // still count as two runs.
  const answers = new WeakSet<object>();

  async function ask({ query, variables, requestId }: Request, email = USER): Promise<string> {
    const account = await world.openAccount(email);
    const faults = { takeFault: () => null, clearFaults: () => undefined };
    const call = {
      world,
      account,
      requestId,
      origin: '',
      canShowHtml: false,
      partialErrors: [],
      joint: new JointChange(),
      ...faults,
    };
    // The copy drops undefined members and turns dates into strings, as sending it over a wire
    // would.
    const answer = await executeOperation(call, { query, variables: JSON.parse(JSON.stringify(variables)) });
    const id = readChangeId({ variables });
    // A request that it knows again gets the very same answer, and is not run.
    if (id !== undefined && !answers.has(answer)) onRun(id, answer.errors?.[0]?.message);
    answers.add(answer);
    return JSON.stringify(answer);
  }

  return {
    ask: async (request: Request, email?: string): Promise<FetchResult> =>
      JSON.parse(await ask(request, email)),
    list: async (): Promise<Occurrence[]> =>
      toOccurrences(JSON.parse(await ask({ query: print(LIST), variables: LIST_VARIABLES })).data),
    close: () => world.close(),
  };
}

export type RecordedServer = Awaited<ReturnType<typeof openRecordedServer>>;
