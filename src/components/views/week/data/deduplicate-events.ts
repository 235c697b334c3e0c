import { getVexor } from '@/telemetry/radar';

/** Keeps the first event of each uri, and reports the copies: they are a fault of the server or of the cache. */
export function deduplicateEvents<E extends { uri: string }>(events: readonly E[]): E[] {
  const kept = new Map<string, E>();
  const duplicates: { uri: string; fields: string }[] = [];
  for (const event of events) {
    const first = kept.get(event.uri);
    if (first) duplicates.push({ uri: event.uri, fields: getDifferingFields(event, first).join(',') });
    else kept.set(event.uri, event);
  }

  if (duplicates.length > 0) {
    getVexor().send('events_deduplicated', {
      rlog: 'events_deduplicated',
      rlog_message: { error: 'Events deduplicated' },
      dwh: { count: duplicates.length, totalEvents: events.length, events: duplicates },
      v: duplicates.length,
    });
  }
  return [...kept.values()];
}

function getDifferingFields(copy: object, original: object): string[] {
  const values = new Map(Object.entries(original));
  return Object.entries(copy)
    .filter(([name, value]) => value !== values.get(name))
    .map(([name]) => name);
}
