/*
 * Downloads a calendar file from a link, decodes it as UTF-8 and parses it into events for a
 * timezone. A failed download, an unreadable file and too many events each end in a refusal with
 * its own text. The limits on time and size also hold while the body is still arriving.
 */
import { GraphQLError } from 'graphql';
import { tryOr } from '@/foundation/functions';
import { refuse } from '../api/server-errors';
import { openLink } from './open-link';
import { type IcsContent, readIcs } from './read-ics';
import { MAX_BYTES, MAX_EVENTS } from './sample-files';

const TIMEOUT_MS = 10_000;

async function readText(url: string): Promise<string> {
  const controller = new AbortController();
  const timer = setTimeout(() => controller.abort(), TIMEOUT_MS);
  try {
    const response = await openLink(new URL(url), controller.signal);
    if (!response.ok || !response.body) throw new Error(`Status ${response.status}`);
    const chunks: Uint8Array[] = [];
    let size = 0;
    for await (const chunk of response.body) {
      size += chunk.length;
      // Counted as chunks arrive, so a body that is too big is given up early. Exactly MAX_BYTES
      // still passes.
      if (size > MAX_BYTES) throw refuse('remote file is too big', 'invalid');
      chunks.push(chunk);
    }
    // Unlike a buffer's text it begins without a mark of its encoding.
    return new TextDecoder().decode(Buffer.concat(chunks));
  } finally {
    clearTimeout(timer);
  }
}

/** The events behind a link, as somebody in that timezone reads them, or the reason why they cannot be had. */
export async function fetchRemoteCalendar(link: string, timezone: string): Promise<IcsContent> {
  const url = link.replace(/^www\./, 'https://www.').replace(/^webcal:/, 'https:');
  const text = await readText(url).catch((error: unknown) => {
    // Refusals made on the way, such as the one for size, keep their own text.
    throw error instanceof GraphQLError ? error : refuse('cannot get remote file', 'invalid');
  });
  const content = tryOr(() => readIcs(text, timezone), null);
  // A file without events is accepted as long as nothing in it was skipped.
  if (!content || (content.skippedCount > 0 && content.events.length === 0)) {
    throw refuse('the file is not a valid ics', 'invalid');
  }
  if (content.events.length > MAX_EVENTS) throw refuse('too many events in remote file', 'invalid');
  return content;
}
