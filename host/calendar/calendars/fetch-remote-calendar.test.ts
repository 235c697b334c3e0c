/*
 * Checks what fetching a remote calendar refuses: sample files that fail for four different
 * reasons, and links to a local file or to the server's own paths. The second test starts an HTTP
 * server that records each request and redirects it to such a path.
 */
import { createServer } from 'node:http';
import { expect, it, onTestFinished } from 'vitest';
import { fetchRemoteCalendar } from './fetch-remote-calendar';
import { SAMPLES_ORIGIN } from './sample-files';

it.each([
  ['gone.ics', 'cannot get remote file'],
  ['broken.ics', 'the file is not a valid ics'],
  ['heavy.ics', 'remote file is too big'],
  ['crowded.ics', 'too many events in remote file'],
])(
  'the sample %s is refused',
  (file, reason) => expect(fetchRemoteCalendar(`${SAMPLES_ORIGIN}/${file}`, 'UTC')).rejects.toThrow(reason),
  30_000,
);

it("never asks for a local file or the server's own paths, not after a redirect either", async () => {
  const asked: unknown[] = [];
  const server = createServer((request, response) => {
    asked.push(request.url);
    response.writeHead(302, { location: '/host/control/store' }).end();
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  onTestFinished(() => void server.close());
  const address = server.address();
  const origin = `http://127.0.0.1:${typeof address === 'object' && address?.port}`;

  // The second path decodes to the first, since %68 is "h", and the third becomes the first once
  // the URL is parsed.
  const paths = [
    '/host/control/store',
    '/%68ost/control/store',
    '/host/calendars/../control/store',
    '/moved.ics',
  ];
  for (const link of ['file:///etc/hostname', ...paths.map((path) => origin + path)]) {
    await expect(fetchRemoteCalendar(link, 'UTC')).rejects.toThrow('cannot get remote file');
  }
  // The other links were refused before any request, and the redirect was not followed.
  expect(asked).toEqual(['/moved.ics']);
});
