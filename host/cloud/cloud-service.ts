/*
 * Leads each request to the drive of its session and turns what it finds there into a response. A
 * shared file is looked up by its share id and leaves as a page, a picture, a download or part of
 * an archive; the bytes go out through send, piece by piece. Refusals thrown on the way end in
 * answerFailure, which makes JSON answers of them.
 */
import { createReadStream } from 'node:fs';
import { extname, join } from 'node:path';
import { type Context, Hono } from 'hono';
import { html } from 'hono/html';
import { HTTPException } from 'hono/http-exception';
import type { HostService } from '../server/host-context';
import { createCloudApi } from './cloud-api';
import { CloudDrive, type CloudFile, CloudRefusal } from './cloud-drive';
import { streamZip } from './stream-zip';

/** Only what cannot hold a script is ever shown as what it is. */
const pictureTypes = new Map([
  ['.gif', 'image/gif'],
  ['.jpeg', 'image/jpeg'],
  ['.jpg', 'image/jpeg'],
  ['.png', 'image/png'],
  ['.webp', 'image/webp'],
]);

const getPictureType = ({ name }: CloudFile) => pictureTypes.get(extname(name).toLowerCase());

/**
 * Each pull takes one piece from the source, so a slow client holds the reading back instead of
 * filling the memory. When the client goes away, return ends the iteration and lets the source
 * release its file.
 */
function send(bytes: AsyncIterable<Uint8Array>, headers: Record<string, string>): Response {
  const pieces = bytes[Symbol.asyncIterator]();
  const body = new ReadableStream<Uint8Array>({
    async pull(stream) {
      const { done, value } = await pieces.next();
      if (done) stream.close();
      else stream.enqueue(value);
    },
    cancel: () => void pieces.return?.(),
  });
  return new Response(body, { headers: { 'x-content-type-options': 'nosniff', ...headers } });
}

function sendDownload(bytes: AsyncIterable<Uint8Array>, name: string): Response {
  // encodeURIComponent leaves these four signs as they are, but the filename* syntax does not
  // allow them bare. "a (1).txt" becomes "a%20%281%29.txt".
  const encoded = encodeURIComponent(name).replace(
    /['()*]/g,
    (sign) => `%${sign.charCodeAt(0).toString(16)}`,
  );
  return send(bytes, {
    'content-type': 'application/octet-stream',
    'content-disposition': `attachment; filename*=UTF-8''${encoded}`,
  });
}

/**
 * The html tag escapes the values put into it, so a file name shows as text and cannot add markup.
 * Without a picture type the image's place stays empty.
 */
function renderFilePage(file: CloudFile) {
  return html`<!doctype html>
    <html lang="ru">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <title>${file.name}</title>
      <style>
        :root { color-scheme: light dark; font: 17px/1.5 system-ui, sans-serif }
        body { display: grid; place-content: center; justify-items: center; gap: 16px; min-height: 90vh; margin: 0 24px }
        h1 { margin: 0; font-size: 20px; overflow-wrap: anywhere }
        img { max-width: 100%; max-height: 60vh; border-radius: 12px }
      </style>
      ${getPictureType(file) && html`<img src="/host/thumbs/weblink/thumb/xw12/${file.shareId}" alt="" />`}
      <h1>${file.name}</h1>
      <a href="?download">Скачать</a>
    </html>`;
}

function answerFailure(error: Error, request: Context): Response {
  if (error instanceof HTTPException) return error.getResponse();
  // encodeURIComponent throws a URIError for a name with half a surrogate pair, which is the
  // request's fault and so a 400.
  if (!(error instanceof CloudRefusal))
    return request.json({ error: 'INTERNAL' }, error instanceof URIError ? 400 : 500);
  return request.json({ error: error.message }, error.message === 'NOT/FOUND' ? 404 : 409);
}

/** The user's cloud storage: its API, and what a public link leads to without a token. */
export const cloudService: HostService = {
  name: 'cloud',
  register(app, context) {
    const drives = new Map<string, CloudDrive>();
    // The next visit then builds a new drive from the disk. One kept over a reset would go on with
    // its old catalogue and write it back at the next save.
    context.onReset(({ id }) => void drives.delete(id));
    const visit = (request: Context) => {
      const session = context.sessionOf(request);
      // One drive per session id: two on the same directory would each hold a catalogue of their
      // own and overwrite each other's changes.
      const drive = drives.get(session.id) ?? new CloudDrive(join(session.dataDir, 'cloud'));
      drives.set(session.id, drive);
      return { session, drive };
    };
    const openShared = (request: Context, shareId: string) => {
      const { drive } = visit(request);
      const file = drive.getShared(shareId);
      return { file, path: drive.getBlobPath(file) };
    };

    const cloud = new Hono().onError(answerFailure);
    cloud.route('/cloud/api', createCloudApi(visit));
    cloud.get('/cloud/archive', (request) => {
      // Every id is looked up before the first byte is sent, so an unknown one still gives a 404
      // and not a broken archive.
      const files = (request.req.queries('id') ?? []).map((id) => openShared(request, id));
      return sendDownload(
        streamZip(files.map(({ file, path }) => ({ name: file.name, path }))),
        `${request.req.query('name')}.zip`,
      );
    });
    // The pattern takes slashes too, since a share id such as "Ab12/договор" has one. A bare
    // "?download" reads as an empty string, not undefined, so its mere presence starts the
    // download.
    cloud.get('/public/:id{.+}', (request) => {
      const { file, path } = openShared(request, request.req.param('id'));
      return request.req.query('download') === undefined
        ? request.html(renderFilePage(file))
        : sendDownload(createReadStream(path), file.name);
    });
    cloud.get('/thumbs/weblink/thumb/:size/:id{.+}', (request) => {
      const { file, path } = openShared(request, request.req.param('id'));
      const type = getPictureType(file);
      if (!type) throw new CloudRefusal('NOT/FOUND');
      return send(createReadStream(path), { 'content-type': type });
    });
    app.route('/host', cloud);

    // The cookie for the pictures, which need none here.
    app.get('/sdc', (request) => {
      const callback = request.req.query('JSONP_call') ?? '';
      // The name is put into a script, so only word characters, "$" and dots pass: "app.done" is
      // answered with "app.done(true)". An empty or missing name gets a 400.
      return /^[\w$.]+$/.test(callback)
        ? request.body(`${callback}(true)`, 200, { 'content-type': 'text/javascript' })
        : request.body(null, 400);
    });
  },
};
