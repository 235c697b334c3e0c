export { exposeDataLayer } from './expose-data-layer';
export { HTTP_CODE_MAP, HTTP_STATUS_MAP } from './http-codes';
export { type JsonpOptions, jsonpRequest, loadJsonp } from './jsonp';
export { Entry, type EntryId, type EntryType } from './log/entry';
export { markUnlogged } from './log/log-wrapping';
export { type EntryListener, Plexolog, plexolog } from './log/plexolog';
export { formatEntryTime } from './log/print-entries';
export {
  MailApi,
  type MailApiSettings,
  type MailErrorHandler,
  type MailMockDefinition,
  mailApiRequest,
} from './mail-api/mail-api';
export { MailRequest, type RawMailResponse } from './mail-api/mail-request';
export { parseQueryString, stringify } from './query-string';
export { type RequestCallOptions, request } from './request';
export { Request } from './request-object';
export { type RequestOptions, RequestRecord, type RetryWait } from './request-record';
export type { TestAnswerDefinition } from './test-answers';
export type { ExchangeRecord } from './transport';
