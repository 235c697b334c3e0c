import { onTestFinished } from 'vitest';
import { startHost } from '../../../../host/calendar/testing/start-host';
import { createServedClient } from './served-client';

/** A client of the stand-in's calendar server, whose samples lie around Wednesday, 6 March 2024. */
export async function startServedCalendar() {
  const host = await startHost();
  const answers: Promise<unknown>[] = [];
  onTestFinished(async () => {
    // A request that is still running would find its database closed.
    await Promise.allSettled(answers);
    await host.end();
  });
  const served = createServedClient((query, variables) => {
    const answer = host.askFully(query, variables);
    answers.push(answer);
    return answer;
  });
  return { host, ...served };
}

export type ServedCalendar = Awaited<ReturnType<typeof startServedCalendar>>;
