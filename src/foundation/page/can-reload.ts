/** Somebody may have tapped a button, and waits. */
const LONGEST_ANSWER_MS = 10_000;

/** Without a document to be had, the browser would show a page of its own in this one's place. */
export async function canReload(): Promise<boolean> {
  // An app that has its own scheme for the page also has the page.
  if (!location.protocol.startsWith('http')) return true;
  if (navigator.serviceWorker?.controller && (await caches.match('/'))) return true;
  const controller = new AbortController();
  const timer = setTimeout(() => controller.abort(), LONGEST_ANSWER_MS);
  const answer = await fetch(location.href, {
    cache: 'no-store',
    redirect: 'manual',
    signal: controller.signal,
  }).catch(() => null);
  clearTimeout(timer);
  return answer !== null && answer.status < 500;
}
