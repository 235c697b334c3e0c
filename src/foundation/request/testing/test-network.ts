import type { AxiosAdapter, InternalAxiosRequestConfig } from 'axios';
import { settleAnswer, type TestAnswer } from '../test-answers';

export interface TestNetwork {
  adapter: AxiosAdapter;
  /** What was sent, in order. */
  sent: InternalAxiosRequestConfig[];
  /** Answers the requests from now on; one that throws stands for a dead network. */
  answerWith: (answer: (config: InternalAxiosRequestConfig) => TestAnswer | Promise<TestAnswer>) => void;
}

/** Takes the place of the network under the HTTP client: everything above it runs as in the page. */
export function createTestNetwork(): TestNetwork {
  const sent: InternalAxiosRequestConfig[] = [];
  let answer: (config: InternalAxiosRequestConfig) => TestAnswer | Promise<TestAnswer> = () => ({ data: '' });
  return {
    sent,
    answerWith(next) {
      answer = next;
    },
    async adapter(config) {
      sent.push(config);
      return settleAnswer(await answer(config), config);
    },
  };
}

export function jsonAnswer(body: unknown, status = 200): TestAnswer {
  return { status, headers: { 'content-type': 'application/json' }, data: JSON.stringify(body) };
}
