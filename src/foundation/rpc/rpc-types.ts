import type { ResponseType } from 'axios';
import type { TestAnswerDefinition } from '../request/test-answers';

interface RpcRequestMembers {
  id: string;
  url: string;
  method: string;
  headers: Record<string, string>;
  withCredentials: boolean;
  withoutRequestId: boolean;
  responseType: ResponseType;
  /** Epoch milliseconds. */
  startTime: number;
  /** Milliseconds until the answer. */
  duration: number;
  baseUrl?: string;
  signal?: AbortSignal;
}

/** What a request carries; hooks may change every member before it is sent. */
export interface RpcRequest extends RpcRequestMembers {
  data: Record<string, unknown>;
  /** Whatever else the caller or a hook wants to find again. */
  [member: string]: unknown;
}

/** What the caller may set beside path and data. */
export interface RpcRequestInit extends Partial<RpcRequestMembers> {
  data?: RpcData;
  [member: string]: unknown;
}

/** A text is read as a query. */
export type RpcData = Record<string, unknown> | string | null;

/** An answer as the backend reads it. */
export interface RpcAnswer {
  status: number;
  body: unknown;
  headers: Record<string, unknown>;
  [member: string]: unknown;
}

/** An answer as the caller gets it. */
export interface RpcResponse extends RpcAnswer {
  raw: RpcAnswer;
  /** The status is from 200 to 299. */
  isOK: boolean;
  /** Whether the status has the name, as in "notfound". */
  is: (name: string) => boolean;
}

export type RpcPath = string | { url: string };

type MockMember = 'data' | 'type' | 'status' | 'headers' | 'responseTime' | 'once';

export interface RpcMock extends Pick<TestAnswerDefinition, MockMember> {
  body?: unknown;
}

/** Knows one transport: how to address, send and read. */
export interface RpcBackend<Raw = unknown> {
  /** The whole address, with its placeholders filled. */
  url: (path?: RpcPath, data?: RpcData, baseUrl?: string) => string;
  normalizeUrl: (path?: RpcPath, baseUrl?: string) => string;
  prepareRequest: (request: RpcRequest) => RpcRequest;
  request: (prepared: RpcRequest) => Promise<Raw>;
  parseResponse: (raw: Raw, prepared: RpcRequest) => RpcAnswer;
  addMock?: (path: RpcPath, mock: RpcMock) => void;
  clearMocks?: () => void;
}

export type RpcCall = (path: RpcPath, data?: RpcData, extra?: RpcRequestInit) => Promise<RpcResponse>;

export interface RpcClient {
  get: RpcCall;
  post: RpcCall;
  call: RpcCall;
  put: RpcCall;
  delete: RpcCall;
  /** Sends a request once more through the whole pipeline. */
  retry: (request: RpcRequest) => Promise<RpcAnswer>;
  url: (path?: RpcPath, data?: RpcData, method?: string, baseUrl?: string) => string;
  addMock: (path: RpcPath, mock: RpcMock) => void;
  clearMocks: () => void;
  addHook: (hook: RpcHook) => void;
}

/** May change every request before it leaves and every answer before the caller sees it. */
export interface RpcHook {
  readonly id: string;
  readonly options: object;
  pre?: (request: RpcRequest, client: RpcClient) => RpcRequest | Promise<RpcRequest>;
  post?: (answer: RpcAnswer, prepared: RpcRequest, client: RpcClient) => RpcAnswer | Promise<RpcAnswer>;
}
