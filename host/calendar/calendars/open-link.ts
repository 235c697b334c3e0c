import { SAMPLES_ORIGIN, sampleFiles } from './sample-files';

const MAX_REDIRECTS = 5;

/** By the path alone: the machine that the server runs on has too many names. */
function isOwnPath({ pathname }: URL): boolean {
  const path = decodeURIComponent(pathname);
  return /^\/+host(\/|$)/i.test(path) && !/^\/host\/calendars\/[\w-]+\.ics$/.test(path);
}

/** Fetches what somebody's link leads to, unless that is a file of this machine or one of the server's own services. */
export async function openLink(
  url: URL,
  signal: AbortSignal,
  redirectsLeft = MAX_REDIRECTS,
): Promise<Response> {
  if (!/^https?:$/.test(url.protocol) || isOwnPath(url)) throw new Error(`Not allowed: ${url.href}`);
  if (url.origin === SAMPLES_ORIGIN) {
    const sample = sampleFiles.get(url.pathname.slice(1));
    return new Response(sample?.write(), { status: sample ? 200 : 404 });
  }

  // Each address of a chain is checked like the first.
  const response = await fetch(url, { signal, redirect: 'manual' });
  const next = response.headers.get('location');
  if (response.ok || !next || redirectsLeft === 0) return response;
  await response.body?.cancel();
  return openLink(new URL(next, url), signal, redirectsLeft - 1);
}
