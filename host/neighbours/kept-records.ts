import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { HostSession } from '../server/host-context';

/** A short list in a file of the session's folder: it outlives a restart, and a reset empties it. */
export function keepRecords<Entry>(fileName: string) {
  const read = ({ dataDir }: HostSession): Entry[] => {
    const file = join(dataDir, fileName);
    return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : [];
  };
  const write = ({ dataDir }: HostSession, entries: Entry[]) =>
    writeFileSync(join(dataDir, fileName), JSON.stringify(entries));
  return { read, write };
}
