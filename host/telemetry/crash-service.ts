/*
 * Answers two POST routes and turns what they receive into journal entries of the request's
 * session. A crash batch is unpacked, parsed and mapped item by item through toCrashEntry, while
 * session reports are copied field by field and stamped with the host's clock. Both routes reply
 * with an empty object after the last entry is added.
 */
import { gunzipSync } from 'node:zlib';
import type { HostService } from '../server/host-context';
import type { CrashEntry, SessionEntry } from '../server/journal';

interface BatchItem {
  type: string;
  uploadBean: { tags?: string[]; properties: Record<string, unknown> };
  stackTrace: string;
  /** Base64. */
  logsFile?: string;
}

interface SessionReport {
  sessions: { sessionUuid: string; status: string; versionName: string }[];
}

/** Takes the page's crash reports and writes them down readably. A fault of the kind "body" gives it commands to answer. */
export const crashService: HostService = {
  name: 'crash reports',
  register(app, context) {
    app.post('/host/tracer/api/crash/uploadBatch', async (request) => {
      const body = Buffer.from(await request.req.arrayBuffer());
      // Only the exact value GZIP is unpacked; with another value or none, the bytes are read as
      // they came.
      const text = request.req.query('compressType') === 'GZIP' ? gunzipSync(body) : body;
      const items: BatchItem[] = JSON.parse(text.toString('utf8'));
      for (const item of items) context.sessionOf(request).journal.add(toCrashEntry(item));
      return request.json({});
    });

    app.post('/host/tracer/api/crash/trackSession', async (request) => {
      const { sessions } = await request.req.json<SessionReport>();
      for (const { sessionUuid: id, status, versionName } of sessions) {
        const entry: SessionEntry = { kind: 'session', at: Date.now(), id, status, versionName };
        context.sessionOf(request).journal.add(entry);
      }
      return request.json({});
    });
  },
};

function toCrashEntry({ type, uploadBean, stackTrace, logsFile = '' }: BatchItem): CrashEntry {
  // Taken out here so that the key is not repeated among the properties.
  const { issueKey, ...properties } = uploadBean.properties;
  // Without a file this is an empty string, which the filter below turns into no lines; "a\n\nb\n"
  // gives ["a", "b"].
  const log = Buffer.from(logsFile, 'base64').toString('utf8');
  return {
    kind: 'crash',
    at: Number(properties.timestamp),
    type,
    issueKey: typeof issueKey === 'string' ? issueKey : undefined,
    stack: stackTrace,
    tags: uploadBean.tags ?? [],
    log: log.split('\n').filter(Boolean),
    properties,
  };
}
