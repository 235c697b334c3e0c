import axios, { type AxiosInstance } from 'axios';
import { IS_RETRY_NETWORK_ERROR_ENABLED } from '@/config/constants';
import {
  addChallengeInterceptors,
  addKeeperGraphqlInterceptors,
  addKeeperInterceptors,
  addLoggerInterceptors,
  addNetworkStatusInterceptor,
  addRequestRemovalInterceptor,
} from './interceptors';
import { addQueryRetryInterceptor } from './query-retry';
import { limitSideQuestions } from './side-questions';
import { addSilenceLimit } from './silence-limit';

export interface HttpInstances {
  /** For REST calls. */
  readonly base: AxiosInstance;
  readonly graphql: AxiosInstance;
}

let instances: HttpInstances | undefined;

/** The clients that the calendar's own requests go through. Later folders may add interceptors of their own. */
export function getHttpInstances(): HttpInstances {
  instances ??= { base: createBaseInstance(), graphql: createGraphqlInstance() };
  return instances;
}

function createBaseInstance(): AxiosInstance {
  const client = axios.create();
  addRestInterceptors(client);
  return client;
}

/**
 * For any client of REST calls. The keeper, which times them, comes before the challenge, which sends one again: that one
 * is timed on its own, and would count twice.
 */
export function addRestInterceptors(client: AxiosInstance): void {
  limitSideQuestions(client);
  addSilenceLimit(client);
  addLoggerInterceptors(client);
  addKeeperInterceptors(client);
  addChallengeInterceptors(client);
  addNetworkStatusInterceptor(client);
  addRequestRemovalInterceptor(client);
}

function createGraphqlInstance(): AxiosInstance {
  const client = axios.create();
  addSilenceLimit(client);
  addLoggerInterceptors(client);
  addKeeperGraphqlInterceptors(client);
  addChallengeInterceptors(client);
  if (IS_RETRY_NETWORK_ERROR_ENABLED) addQueryRetryInterceptor(client);
  addNetworkStatusInterceptor(client);
  addRequestRemovalInterceptor(client);
  return client;
}
