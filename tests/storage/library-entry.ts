import { createDatabase, type DatabaseEngine, type SqlBridge, TableSchema } from '@/storage/db';

export interface EventRecord {
  uid: string;
  fromTs: number;
  title: string;
}

const bridge: SqlBridge = {
  send: async (type, payload) => {
    // In a worker made of a text, an address without its origin leads nowhere.
    const response = await fetch(`${location.origin}/sql`, {
      method: 'POST',
      body: JSON.stringify({ type, payload }),
    });
    return response.json();
  },
};

function openEvents(engine: DatabaseEngine, version = 1) {
  const event = TableSchema.describe<EventRecord>()
    .setPrimaryKey('uid')
    .setIndexes({ fromIdx: { keyPath: 'fromTs' } })
    .setDtypes({ uid: 'TEXT', fromTs: 'INTEGER' });
  return createDatabase(engine, {
    name: 'offline-calendar',
    namespace: 'calendar',
    version,
    schema: { event },
    bridge,
  }).use('event');
}

declare global {
  interface Window {
    openEvents: typeof openEvents;
    /** The store that a test keeps between its steps. */
    events: ReturnType<typeof openEvents>;
  }
}

Object.assign(globalThis, { openEvents });
