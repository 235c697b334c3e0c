/*
 * Answers four attachment messages through one helper, which parses the request, looks for a
 * fault, runs the message's own part and shapes the reply. A save records the status of each file
 * in one JSON file in the session's folder, and a status request reads that file. Opening and
 * exporting only report success.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { HostService, HostSession, NativeMessage, NativeReply } from '../host-context';

interface OfflineFileRecord {
  id: Record<string, string>;
  fileName: string;
}

interface FileStatus {
  id: OfflineFileRecord['id'];
  status: 'cached' | 'not_cached';
  reason?: string;
  intent: OfflineFileRecord;
}

/**
 * One shape for the different messages: a save reads `files`, a status request reads `ids`, and
 * either may be absent, which counts as an empty list.
 */
interface AttachmentsRequest {
  reqId: string;
  files?: OfflineFileRecord[];
  ids?: OfflineFileRecord['id'][];
  intent?: OfflineFileRecord;
}

/**
 * The native app's store of attachments. Nothing is really downloaded: a saved file counts as cached.
 *
 * Two faults of its own, beside those of every message: "failure" answers with the error `value`
 * ({`code`, `reason`?}), "token_expired" leaves the files of a save undownloaded for that reason.
 */
export const attachmentsService: HostService = {
  name: 'attachments',
  register(_app, context) {
    // The fault is taken before `run`, so a message that fails leaves the stored statuses as they
    // were.
    const offer = (
      name: string,
      run: (request: AttachmentsRequest, session: HostSession) => { result: unknown; changed?: FileStatus[] },
    ) => {
      context.answerMessage(name, (message, session) => {
        const request = readRequest(message);
        const fault = session.faults.take({ message: name }, ['failure']);
        if (fault) return fail(message, request, fault.value);
        const { result, changed } = run(request, session);
        const reply = succeed(message, request, result);
        // `succeed` gives a list of events on either path, so the change can be added to it. Off
        // the current path it follows the reply event; on the current path it is the only event.
        if (changed) reply.events?.push({ type: 'AttachmentsStatus', payload: { files: changed } });
        return reply;
      });
    };

    offer('AttachmentsSave', ({ files = [] }, session) => {
      // Taken once for the whole save, so all its files share one outcome.
      const isExpired = session.faults.take({ message: 'AttachmentsSave' }, ['token_expired']) !== null;
      const changed = files.map(
        (intent): FileStatus => ({
          id: intent.id,
          status: isExpired ? 'not_cached' : 'cached',
          ...(isExpired ? { reason: 'token_expired' } : {}),
          intent,
        }),
      );
      // The new statuses are merged into the stored ones: files of earlier saves stay, and a
      // repeated id is overwritten by the latest record.
      const known = readStatuses(session);
      for (const status of changed) known[getKey(status.id)] = status;
      writeFileSync(getFile(session), JSON.stringify(known));
      return { result: { results: changed.map(({ id, status }) => ({ id, status })) }, changed };
    });

    offer('AttachmentsGetStatus', ({ ids = [] }, session) => {
      const known = readStatuses(session);
      // The answer keeps the order of `ids`, and an id that was never saved is "not_cached"
      // without a reason.
      return { result: { files: ids.map((id) => known[getKey(id)] ?? { id, status: 'not_cached' }) } };
    });

    // The phone shows these two.
    offer('AttachmentsOpen', () => ({ result: {} }));
    offer('AttachmentsExport', () => ({ result: {} }));
  },
};

/**
 * The payload comes either as JSON text or as a ready object.
 */
function readRequest({ args: [payload] }: NativeMessage): AttachmentsRequest {
  return typeof payload === 'string' ? JSON.parse(payload) : (payload as AttachmentsRequest);
}

/**
 * On the current path the result is returned directly. Otherwise it travels as an event such as
 * "AttachmentsSave_Reply", and `reqId` tells the page which request it answers.
 */
function succeed(message: NativeMessage, { reqId }: AttachmentsRequest, result: unknown): NativeReply {
  if (message.path === 'current') return { result, events: [] };
  return { events: [{ type: `${message.name}_Reply`, payload: { reqId, ok: true, result } }] };
}

function fail(message: NativeMessage, { reqId }: AttachmentsRequest, error: unknown): NativeReply {
  if (message.path === 'current') return { failure: error };
  return { events: [{ type: `${message.name}_Failure`, payload: { reqId, ok: false, error } }] };
}

/**
 * Only the values count, in the order of their properties: values "5" and "2" give "5:2", but the
 * same fields in reverse order give "2:5", another key.
 */
function getKey(id: OfflineFileRecord['id']): string {
  return Object.values(id).join(':');
}

function getFile(session: HostSession): string {
  return join(session.dataDir, 'attachments.json');
}

/**
 * Before the first save there is no file, which counts as no statuses.
 */
function readStatuses(session: HostSession): Record<string, FileStatus> {
  try {
    return JSON.parse(readFileSync(getFile(session), 'utf8'));
  } catch {
    return {};
  }
}
