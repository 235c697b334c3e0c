import { TimeoutError, withTimeout } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { getMember } from '@/foundation/guards';
import type { SqlBridge } from '../database';
import { LONGEST_ANSWER_MS, SILENT_WAIT_MS } from '../silence';

/** Ends every wait for the native side: whoever waits may hold a lock that all other web views need. */
export function limitAnswers(bridge: SqlBridge, limitMs = LONGEST_ANSWER_MS): SqlBridge {
  let answers = 0;
  let answersWhenSilent: number | undefined;
  const countAnswer = () => {
    answers += 1;
  };

  return {
    async send(type, payload) {
      const answersBefore = answers;
      const asked = bridge.send(type, payload);
      asked.then(countAnswer, countAnswer);
      try {
        return await withTimeout(asked, answersWhenSilent === answers ? SILENT_WAIT_MS : limitMs, {
          errorMessage: type,
        });
      } catch (error) {
        if (!TimeoutError.is(error)) throw error;
        if (answersBefore === answers) answersWhenSilent = answers;
        // One that begins after all would keep everybody else from writing, and nobody here would end it.
        if (type === 'DB::BeginTransaction') {
          const end = (transactionId: unknown) =>
            transactionId && bridge.send('DB::RollbackTransaction', { transactionId });
          asked.then((answer) => end(getMember(answer, 'transactionId'))).catch(noop);
        }
        throw error;
      }
    },
  };
}
