import type { RequestOptions, RequestRecord } from '../../request/request-record';
import type { RpcMock } from '../../rpc/rpc-types';

/** An answer for tests, in place of the server's. */
export interface ModelMockDefinition extends RpcMock {
  url: string;
  type: string;
  responseText?: unknown;
}

/** What models send with: the client of the mail API, or another one that speaks like it. */
export interface ModelRequest {
  call(url: string, data?: Record<string, unknown>, options?: RequestOptions): PromiseLike<RequestRecord>;
  batch<T>(callback: () => T): Promise<Awaited<T>>;
  setup(key: 'emulateHTTP'): unknown;
  mock(definition: ModelMockDefinition): void;
}

export interface FetchOptions {
  signal?: AbortSignal;
  headers?: Record<string, string>;
  /** Sends at once, past batches and queues. */
  forceRequest?: boolean;
}

/** A local store that is asked before the server. */
export interface ModelStorage {
  find(query: object): PromiseLike<unknown>;
  findOne(query: object): PromiseLike<unknown>;
  save(method: FindMethod, query: object, records: unknown): unknown;
  update(record: unknown): unknown;
  remove(id: unknown): unknown;
}

export type FindMethod = 'find' | 'findOne';
export type SendMethod = 'add' | 'save' | 'remove';
