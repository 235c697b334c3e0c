import { createReadStream } from 'node:fs';
import { Zip, ZipPassThrough } from 'fflate';

/** The archive is made while it is sent, a piece of one file at a time. */
export async function* streamZip(
  files: readonly { name: string; path: string }[],
): AsyncGenerator<Uint8Array> {
  const ready: Uint8Array[] = [];
  const zip = new Zip((error, bytes) => {
    if (error) throw error;
    ready.push(bytes);
  });
  for (const { name, path } of files) {
    // A name with a path in it would lead whoever unpacks it out of their folder.
    const entry = new ZipPassThrough(name.replace(/[/\\]/g, '_'));
    zip.add(entry);
    for await (const bytes of createReadStream(path)) {
      entry.push(bytes);
      yield* ready.splice(0);
    }
    entry.push(new Uint8Array(), true);
  }
  zip.end();
  yield* ready;
}
