/*
 * Keeps ready-made faults under readable titles, as plain data for other code to apply. Each title
 * holds a list, because some situations take several faults at once: 'Silent store' maps two
 * message names to two hanging faults. A fault names its target by request or by message, or has
 * neither where its kind says enough. In these entries times limits how often a fault strikes, and
 * after counts the matches let through before it, so after: 9 with times: 1 stands for the tenth
 * statement.
 */
import type { Fault } from '../../server/faults/faults';

/**
 * The wildcard covers the part of the file name that varies. The four worker entries share this
 * pattern, so a renamed script needs one change.
 */
const workerScript = '*/offline-worker.*.js';

/**
 * Builds a reply that carries the failure inside it, for faults of the kind 'answer'. For example,
 * sqlError(5, 'database is locked') gives a result with isError: true and an error of type 1, code
 * 5 and that text. Code and text are not checked against each other, so a new entry has to pair
 * them the way SQLite does.
 */
function sqlError(code: number, text: string) {
  return { result: { isError: true, error: { type: 1, code, text } } };
}

/**
 * It has no times, so it sets no limit on how many requests it hits. isOutage compares with this
 * object, so changing it also changes what counts as an outage.
 */
export const noNetwork: Fault = { request: 'services', kind: 'drop' };

/**
 * Tells whether a fault is the lasting loss of all services. It compares fields and not object
 * identity, so an equal copy, such as one that went through JSON, still counts. The same fault
 * with times: 1 does not, because it is limited.
 */
export function isOutage({ request, kind, times }: Fault): boolean {
  return request === noNetwork.request && kind === noNetwork.kind && times === undefined;
}

/** Faults that people want most; the form below them makes any other. */
export const usualFaults: Record<string, Fault[]> = {
  'All services are down': [noNetwork],
  'Slow network (3 s)': [{ request: 'services', kind: 'delay', value: 3000 }],
  'Bad gateway, once': [{ request: 'services', kind: 'status', value: 502, times: 1 }],
  'Lost answer, once': [{ request: 'services', kind: 'lost-answer', times: 1 }],
  'No token': [
    { message: 'RefreshOauthToken', kind: 'answer', value: { events: [{ type: 'SetOauthTokenFailed' }] } },
  ],
  'Expired token, once': [{ message: 'RefreshOauthToken', kind: 'expired', times: 1 }],
  'Late token (5 s)': [{ message: 'RefreshOauthToken', kind: 'delay', value: 5000 }],
  'Network disabled until "Poll"': [{ request: '/app-config.js', kind: 'network-disabled', times: 1 }],
  'Mail API busy, once': [
    {
      request: '/host/api/api/v1/*',
      kind: 'body',
      value: '{"status":102,"body":{"retry_after":1000}}',
      times: 1,
    },
  ],
  'Silent store': ['ReadData', 'ReadDataV2'].map((message) => ({ message, kind: 'hang' })),
  'Older store only': ['ReadDataV2', 'StoreDataV2'].map((message) => ({ message, kind: 'missing' })),
  'No remote keys': [{ request: '/ostrel.js', kind: 'status', value: 404 }],
  'The settings screen does not load': [{ request: '*/SettingsPage.*.js', kind: 'status', value: 404 }],
  'Two-step sign-in is due, once': [
    {
      request: '/api/v1/twostep/info',
      kind: 'body',
      value: '{"body":{"twostep_preserve":true,"twostep":false}}',
      times: 1,
    },
  ],
  "Letters' forms are refused": [{ kind: 'forms-refused' }],
  "A letter's second picture fails": [
    { request: '/cgi-bin/letterpart', kind: 'status', value: 404, after: 1, times: 1 },
  ],
  'Rooms: not offered': [{ kind: 'rooms-disabled' }],
  'Rooms: all taken by others': [{ kind: 'rooms-taken' }],
  'Rooms: the service fails': [{ request: '*/calendar/confrooms/*', kind: 'status', value: 500 }],
  'Rooms: one request fails': [{ request: '*/calendar/confrooms/*', kind: 'status', value: 500, times: 1 }],
  'Rooms: the second check of overlaps fails': [
    { request: '*/find_overlaps/', kind: 'status', value: 500, after: 1, times: 1 },
  ],
  'Booking window: status 500': [{ kind: 'booking-fails' }],
  'Booking window: another origin': [{ kind: 'booking-stranger' }],
  'Booking window: another type': [{ kind: 'booking-other-type' }],
  'Survey: last answers fail': [{ request: '*/survey/last_answers', kind: 'status', value: 500 }],
  'Survey: the page never reports': [{ kind: 'survey-silent' }],
  'Survey: saving fails, once': [{ request: '*/survey/answer', kind: 'status', value: 500, times: 1 }],
  'The map has nobody to tell': [{ kind: 'map-unheard' }],
  'AMP viewer fails': [{ kind: 'amp-error' }],
  'A new release': [{ request: '/srv-st/', kind: 'body', value: '{"build":"next","buildTime":2}' }],
  'Entity tags fail': [
    {
      request: 'FetchCalendarsEtags',
      kind: 'graphql-error',
      value: { message: 'internal', type: 'internal' },
    },
  ],
  'One interval of events fails': [
    { request: 'FetchEvents', kind: 'graphql-error', value: { message: 'internal' }, after: 2, times: 1 },
  ],
  'A change keeps its old time': [{ kind: 'same-updated-at', times: 1 }],
  'New event: server error, then refusal': [
    { request: 'CreateEvent', kind: 'graphql-error', value: { message: 'internal' }, times: 1 },
    {
      request: 'CreateEvent',
      kind: 'graphql-error',
      value: { message: 'invalid', type: 'invalid' },
      times: 2,
    },
  ],
  'Worker: no script': [{ request: workerScript, kind: 'status', value: 404 }],
  'Worker: silent': [{ request: workerScript, kind: 'worker-silent' }],
  'Worker: slow (2 s)': [{ request: workerScript, kind: 'worker-slow', value: 2000 }],
  'Worker: cannot write events': [{ request: workerScript, kind: 'worker-throws', value: 'writeEvents' }],
  'SQL: damaged': [
    { message: 'DB::Execute*', kind: 'answer', value: sqlError(11, 'database disk image is malformed') },
  ],
  'SQL: tenth statement fails': [
    { message: 'DB::Execute*', kind: 'answer', value: sqlError(10, 'disk I/O error'), after: 9, times: 1 },
  ],
  'SQL: no transaction, once': [
    { message: 'DB::BeginTransaction', kind: 'answer', value: sqlError(5, 'database is locked'), times: 1 },
  ],
  'SQL: slow (200 ms)': [{ message: 'DB::*', kind: 'delay', value: 200 }],
  'SQL: silent': [{ message: 'DB::*', kind: 'hang' }],
  'Saved files: token expired, once': [{ message: 'AttachmentsSave', kind: 'token_expired', times: 1 }],
  'Saved files: token always expired': [
    { message: 'AttachmentsSave', kind: 'token_expired' },
    ...['AttachmentsOpen', 'AttachmentsExport'].map((message) => ({
      message,
      kind: 'failure',
      value: { code: 'token_expired' },
    })),
  ],
  'Saved files: every request fails': [
    { message: 'Attachments*', kind: 'failure', value: { code: 'storage_error' } },
  ],
  'Saved files: no reply': [{ message: 'Attachments*', kind: 'hang' }],
  'No account yet': [{ kind: 'no-account' }],
};

/** What other people and devices do to the calendar, by the names that the server knows. */
export const parts = {
  invite: 'Oleg invites you',
  answer: 'Oleg answers you',
  create: 'New event on another phone',
  move: 'Next event moves',
  delete: 'Next event goes',
  postpone: 'Oleg moves his next meeting',
  cancel: 'Oleg cancels it',
  share: 'Oleg shares a calendar',
  withdraw: 'Oleg withdraws one',
};
