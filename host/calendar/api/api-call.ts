import type { GraphQLError, GraphQLResolveInfo } from 'graphql';
import type { ResolverMap } from '@/offline/backend';
import type { Fault } from '../../server/faults/faults';
import type { Account } from '../world/account';
import type { CalendarWorld } from '../world/calendar-world';
import type { JointChange } from './joint-change';

/** One operation and on whose behalf it runs. */
export interface ApiCall {
  world: CalendarWorld;
  account: Account;
  /** Of the server itself, for links to it. */
  origin: string;
  /** The same when a request is repeated. */
  requestId?: string;
  /** From a letter that was opened without signing in: names the one event that can be asked for. */
  ampToken?: string;
  /** From the page of a public link, which nobody signs in to. */
  isPublic?: boolean;
  /** Clients that show formatted descriptions say in every question about events which kind they want. */
  canShowHtml: boolean;
  /** Errors beside a field that is answered all the same. */
  partialErrors: GraphQLError[];
  joint: JointChange;
  /** A fault that only this service knows of, if it hits this operation. */
  takeFault(kind: string): Fault | null;
  /** Switches every fault of that kind off. */
  clearFaults(kind: string): void;
}

/** Answers root fields by their names. */
export type ApiResolvers = ResolverMap<[call: ApiCall, info: GraphQLResolveInfo]>;
