import { EventSource } from '@/config';

type Source = EventSource | null | undefined;

/** Found in the user's mail. */
export function isMlEvent(source: Source): boolean {
  return source === EventSource.ML;
}

/** Came with an invitation file, or was found in mail. */
export function isIcsOrMlEvent(source: Source): boolean {
  return source === EventSource.ICS || isMlEvent(source);
}
