/*
 * Keeps notes in a file of the session and serves them in two ways: a JSON interface that needs a
 * bearer token, and a page for people that does not. Both ways of making a note end in add, which
 * stores it as private; the access route alone can make it public. Each handler reads the whole
 * list, changes it and writes it back.
 */
import type { Context } from 'hono';
import { html } from 'hono/html';
import { hasKey, isPlainObject, isString } from '@/foundation/guards';
import type { HostService } from '../server/host-context';
import { readBearerToken } from '../server/tokens';
import { keepRecords } from './kept-records';
import { renderPage } from './render-page';

/**
 * A note made directly keeps the content it was sent, unchecked; one made from a template keeps
 * only the template's uid.
 */
interface Note {
  uid: string;
  title: string;
  content?: unknown;
  templateUid?: string;
  isPublic: boolean;
}

const notes = keepRecords<Note>('notes.json');
const TEMPLATE_TITLE = 'Повестка встречи';

const describeAccess = ({ isPublic }: Note) => ({
  public: isPublic,
  publicWrite: false,
  mode: isPublic ? 'share' : 'private',
});

/**
 * A body that is missing, is not JSON or is not an object becomes an empty record, so the routes
 * treat it as one with absent fields and do not throw.
 */
async function readFields(request: Context): Promise<Record<string, unknown>> {
  const fields: unknown = await request.req.json().catch(() => undefined);
  return isPlainObject(fields) ? fields : {};
}

/** The notes that the calendar attaches to events, and a page that shows one. */
export const notesService: HostService = {
  name: 'notes',
  register(app, { sessionOf }) {
    // Stands before the routes, since Hono runs handlers in order. The page under "/host/notes/"
    // lies outside this path.
    app.use('/host/notes-api/*', async (request, next) => {
      const isAccepted = sessionOf(request).tokens.accepts(readBearerToken(request));
      return isAccepted ? next() : request.json({ error: 'token' }, 403);
    });

    function add(request: Context, uid: unknown, fields: Omit<Note, 'uid' | 'isPublic'>): Response {
      if (!isString(uid) || !uid) return request.json({ error: 'uid' }, 400);
      const session = sessionOf(request);
      const note = { ...fields, uid, isPublic: false };
      // The caller chooses the uid. A note with the same one is replaced and moves to the end, and
      // is private again even if it was shared. No await stands between read and write, so two
      // requests in this process cannot lose each other's notes.
      notes.write(session, [...notes.read(session).filter((other) => other.uid !== uid), note]);
      return request.json({ uid, access: { ...describeAccess(note), isOwner: true } });
    }

    app.post('/host/notes-api/notes', async (request) => {
      const { uid, preview, content } = await readFields(request);
      return add(request, uid, { title: hasKey(preview, 'title') ? String(preview.title) : '', content });
    });

    app.post('/host/notes-api/notes/:templateUid/copy', async (request) => {
      const { uid, title } = await readFields(request);
      return add(request, uid, {
        title: isString(title) ? title : TEMPLATE_TITLE,
        templateUid: request.req.param('templateUid'),
      });
    });

    app.post('/host/notes-api/notes/:uid/access', async (request) => {
      const fields = await readFields(request);
      const session = sessionOf(request);
      const kept = notes.read(session);
      const note = kept.find(({ uid }) => uid === request.req.param('uid'));
      if (!note) return request.json({ error: 'not found' }, 404);
      // The note is the object inside kept, so writing kept stores the change. Only a literal true
      // shares it; a missing field or the string "true" makes it private.
      note.isPublic = fields.public === true;
      notes.write(session, kept);
      return request.json({ ...describeAccess(note), attachments_folder_rights: null });
    });

    app.get('/host/notes/notes/:uid', (request) => {
      const session = sessionOf(request);
      const note = notes.read(session).find(({ uid }) => uid === request.req.param('uid'));
      // An unknown note still gets a page, with this title, no line about access and status 404. A
      // note whose title is empty keeps it.
      const title = note?.title ?? 'Такой заметки нет';
      const access = note && (note.isPublic ? 'Доступна всем, у кого есть ссылка' : 'Видна только вам');
      const body = html`<main class="sheet"><h1>${title}</h1><p class="quiet">${access}</p></main>`;
      return request.html(
        renderPage({ title, body, isDark: session.settings.theme === 'dark' }),
        note ? 200 : 404,
      );
    });
  },
};
