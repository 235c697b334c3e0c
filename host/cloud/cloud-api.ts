/*
 * Answers the calendar's cloud requests over HTTP by turning paths and bodies into calls on the
 * session's drive. One middleware runs before the routes: it puts drive and session on the
 * request, checks the token and applies a forced error, so the routes can rely on all three.
 * Uploads reach the drive as a stream of pieces, which is where slowness and a cut connection are
 * played out. A forced error or a folder not found is thrown as a `CloudRefusal`, not answered in
 * the route.
 */
import { setTimeout as sleep } from 'node:timers/promises';
import type { HttpBindings } from '@hono/node-server';
import { type Context, Hono } from 'hono';
import { isArray, isString } from '@/foundation/guards';
import type { HostSession } from '../server/host-context';
import { readBody } from '../server/read-body';
import { readBearerToken } from '../server/tokens';
import { type CloudDrive, CloudRefusal } from './cloud-drive';

interface Visit {
  Bindings: Partial<HttpBindings>;
  Variables: { drive: CloudDrive; session: HostSession };
}

type CloudRequest = Context<Visit>;

/** The folder and the file that a path names. They are decoded one by one: a name may hold a slash. */
function readPlace(request: Context): [folder: string, name: string] {
  // A path ending in /private/stat/Docs/a%2Fb.txt gives "Docs" and "a/b.txt"; decoded before the
  // split, it would fall into three parts. A missing part becomes an empty string, and segments
  // after the second are ignored.
  const path = new URL(request.req.url).pathname.replace(/^.*?\/private\/\w+\//, '');
  const [folder = '', name = ''] = path.split('/').map(decodeURIComponent);
  return [folder, name];
}

/**
 * A fault may be set for this very path or for "services" as a whole; null means there is none.
 */
function takeFault(request: CloudRequest, kind: string) {
  return request.var.session.faults.take({ request: [request.req.path, 'services'] }, [kind]);
}

const toAddress = (request: Context, path: string) => new URL(path, request.req.url).href;

/**
 * Being a generator, it takes its faults only when the first piece is asked for, and once for the
 * whole upload.
 */
async function* readUpload(request: CloudRequest): AsyncGenerator<Uint8Array> {
  const slowness = takeFault(request, 'slow-upload');
  const isCut = takeFault(request, 'cut-upload') !== null;
  for await (const bytes of request.req.raw.body ?? []) {
    // Checked when a piece has arrived and before it is passed on, so the drive gets no bytes of a
    // cut upload. An empty body has no piece and is not cut.
    if (isCut) {
      // After these bytes a browser does not try again by itself.
      const socket = request.env?.incoming?.socket;
      // The socket is destroyed in the callback of the write, so that the bytes are handed over
      // first.
      socket?.write('connection lost', () => socket.destroy());
      // Gives the connection time to drop before the error below can lead to an answer.
      await sleep(100);
      throw new CloudRefusal('UPLOAD/CUT');
    }
    // Without a value each piece waits 50 ms; a value of 0 is kept.
    if (slowness) await sleep(Number(slowness.value ?? 50));
    yield bytes;
  }
}

/**
 * What the calendar asks of the cloud, with the user's token.
 *
 * Faults of its own: "cloud-error" refuses with the code `value`; "other-name" keeps an upload as `value`;
 * "no-folder" does not find the folder; "slow-upload" waits `value` ms for each piece; "cut-upload" drops the
 * connection in the middle; "cloud-inactive" says that the user has no cloud.
 */
export function createCloudApi(visit: (request: Context) => Visit['Variables']): Hono<Visit> {
  const api = new Hono<Visit>();

  api.use(async (request, next) => {
    const { drive, session } = visit(request);
    request.set('drive', drive);
    request.set('session', session);
    // Checked before any fault is taken, so a request with a bad token does not take a
    // "cloud-error" meant for a later one.
    if (!session.tokens.accepts(readBearerToken(request))) {
      return request.json({ error: 'token' }, request.req.path.endsWith('/check_cloud') ? 403 : 401);
    }
    const fault = takeFault(request, 'cloud-error');
    if (!fault) return next();
    // The body is read to its end and thrown away first, so the refusal does not come while the
    // client is still sending.
    await request.req.raw.body?.pipeTo(new WritableStream());
    throw new CloudRefusal(String(fault.value));
  });

  api.get('/v1/user/info', (request) =>
    request.json({ email: request.var.session.email, agreed_la: request.var.drive.hasAcceptedTerms }),
  );
  api.post('/v1/user/agree-la', (request) => {
    request.var.drive.acceptTerms();
    return request.json({});
  });
  api.get('/v1/private/check_cloud', (request) =>
    request.json({ active: !takeFault(request, 'cloud-inactive') }),
  );

  api.get('/v1/private/stat/*', (request) => {
    const { drive } = request.var;
    const [folder, name] = readPlace(request);
    // Without a name the question is about the folder itself.
    if (name) {
      const { size, shareId } = drive.getFile(folder, name);
      return request.json({ name, type: 'f', size, link: shareId ? { id: shareId, mode: 'read' } : null });
    }
    // For a folder that is really missing, the fault is not even looked for.
    if (!drive.hasFolder(folder) || takeFault(request, 'no-folder')) throw new CloudRefusal('NOT/FOUND');
    return request.json({ name: folder, type: 'd' });
  });
  api.post('/v1/private/mkdir/*', (request) => {
    const [folder] = readPlace(request);
    request.var.drive.makeFolder(folder);
    return request.json({ name: folder, type: 'd' });
  });
  api.put('/v1/private/create/*', async (request) => {
    const [folder, given] = readPlace(request);
    const wanted = String(takeFault(request, 'other-name')?.value ?? given);
    // The answer carries the name that the drive returns, which may differ from the one in the
    // path.
    const { name, size } = await request.var.drive.addFile(folder, wanted, readUpload(request));
    return request.json({ name, type: 'f', size });
  });
  api.post('/v1/private/share/*', (request) => {
    const { drive } = request.var;
    const id = drive.share(drive.getFile(...readPlace(request)));
    return request.json({ url: toAddress(request, `/host/public/${id}`), id, mode: 'read' });
  });
  api.post('/v1/private/delete/*', (request) => {
    const file = request.var.drive.getFile(...readPlace(request));
    request.var.drive.delete(file);
    return request.json({ name: file.name, type: 'f' });
  });

  api.post('/v1/weblink/download', async (request) => {
    const { path } = await readBody<{ path: string }>(request, { path: isString });
    request.var.drive.getShared(path);
    const query = new URLSearchParams({ id: path });
    // Leads back to the route below, which in turn redirects to the public address of the file.
    return request.json({ url: toAddress(request, `/host/cloud/api/v1/weblink/get?${query}`), ttl: 3600 });
  });
  api.get('/v1/weblink/get', (request) => {
    const { shareId } = request.var.drive.getShared(request.req.query('id') ?? '');
    const redirect = toAddress(request, `/host/public/${shareId}?download`);
    // Any value that is not empty counts, even "0".
    return request.req.query('no_redirect') ? request.json({ redirect }) : request.redirect(redirect);
  });
  api.post('/v3/zip/weblink/multiple', async (request) => {
    const shape = { weblink_list: isArray, name: isString };
    const { weblink_list: ids, name } = await readBody<{ weblink_list: string[]; name: string }>(
      request,
      shape,
    );
    for (const id of ids) request.var.drive.getShared(id);
    // Pairs and not an object, since the key repeats: two files give name=…&id=a&id=b.
    const query = new URLSearchParams([['name', name], ...ids.map((id) => ['id', id])]);
    return request.json({ key: toAddress(request, `/host/cloud/archive?${query}`) });
  });

  return api;
}
