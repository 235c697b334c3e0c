/*
 * Keeps uploaded bytes under random names in one directory, and their folders, names, sizes and
 * share ids in a JSON catalogue beside them. The catalogue is read once, when a drive is
 * constructed; after that the copy in memory answers lookups, and changes to it are written back
 * whole. Callers look a file up first and hand the same object to share or delete, which rely on
 * its being the catalogue's own entry.
 */
import { randomBytes } from 'node:crypto';
import {
  createWriteStream,
  existsSync,
  mkdirSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import { extname, join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { sampleFiles } from './sample-files';

const QUOTA_BYTES = 8 * 1024 ** 3;
const LONGEST_NAME = 255;

export interface CloudFile {
  folder: string;
  name: string;
  size: number;
  /** The file on the disk that has its bytes. */
  blob: string;
  shareId?: string;
}

interface Catalogue {
  hasAcceptedTerms: boolean;
  folders: string[];
  files: CloudFile[];
}

/** Its message is the code that the client is told. */
export class CloudRefusal extends Error {}

const createId = (bytes: number) => randomBytes(bytes).toString('hex');

/**
 * One user's cloud. Names stand in a catalogue only and the bytes lie under ids of our own, so that no name can lead
 * anywhere on the disk.
 */
export class CloudDrive {
  private readonly catalogue: Catalogue;

  constructor(private readonly directory: string) {
    mkdirSync(directory, { recursive: true });
    const isNew = !existsSync(this.cataloguePath);
    this.catalogue = isNew ? this.sow() : JSON.parse(readFileSync(this.cataloguePath, 'utf8'));
    // Saved at once, because the samples lie under random ids that only the catalogue knows. A
    // restart without it would sow a second set.
    if (isNew) this.save();
  }

  get hasAcceptedTerms(): boolean {
    return this.catalogue.hasAcceptedTerms;
  }

  acceptTerms(): void {
    this.catalogue.hasAcceptedTerms = true;
    this.save();
  }

  hasFolder(folder: string): boolean {
    return this.catalogue.folders.includes(folder);
  }

  makeFolder(folder: string): void {
    if (!this.hasFolder(folder)) this.catalogue.folders.push(folder);
    this.save();
  }

  getFile(folder: string, name: string): CloudFile {
    return this.require(this.find(folder, name));
  }

  getShared(shareId: string): CloudFile {
    return this.require(this.catalogue.files.find((file) => file.shareId === shareId));
  }

  getBlobPath({ blob }: Pick<CloudFile, 'blob'>): string {
    return join(this.directory, blob);
  }

  /** Nothing is ever written over: a taken name gets a number. An upload that breaks off leaves nothing. */
  async addFile(folder: string, name: string, bytes: AsyncIterable<Uint8Array>): Promise<CloudFile> {
    const blob = createId(12);
    const target = createWriteStream(this.getBlobPath({ blob }));
    try {
      // Judged afterwards: a browser that is refused while it sends tells its page of a network failure.
      await pipeline(bytes, target);
      // The count is final once the pipeline has resolved. Nothing from here to the return awaits,
      // so no other upload can come between the sum, the choice of a free name and the push.
      const size = target.bytesWritten;
      const used = this.catalogue.files.reduce((sum, file) => sum + file.size, 0);
      if (!this.hasFolder(folder)) throw new CloudRefusal('NOT/FOUND');
      if (name.length > LONGEST_NAME) throw new CloudRefusal('CONDITION/NAMETOOLONG');
      if (used + size > QUOTA_BYTES) throw new CloudRefusal('CONDITION/OVERQUOTA');
      const file = { folder, name: this.toFreeName(folder, name), size, blob };
      this.catalogue.files.push(file);
      this.save();
      return file;
    } catch (error) {
      // Refusals come here as well as broken streams. With force, a blob that was never created
      // raises no second error.
      rmSync(this.getBlobPath({ blob }), { force: true });
      throw error;
    }
  }

  share(file: CloudFile): string {
    // A file that is already shared keeps its id, so links given out go on working. A new id is 4
    // hex digits, a slash and 16 more.
    file.shareId ??= `${createId(2)}/${createId(8)}`;
    this.save();
    return file.shareId;
  }

  delete(file: CloudFile): void {
    // Compared by identity, so a copy with equal fields would stay listed. The entry goes before
    // the blob: a crash in between leaves a stray blob, not an entry without bytes.
    this.catalogue.files = this.catalogue.files.filter((other) => other !== file);
    this.save();
    rmSync(this.getBlobPath(file), { force: true });
  }

  private get cataloguePath(): string {
    return join(this.directory, 'catalogue.json');
  }

  private find(folder: string, name: string): CloudFile | undefined {
    return this.catalogue.files.find((file) => file.folder === folder && file.name === name);
  }

  private require(file: CloudFile | undefined): CloudFile {
    if (!file) throw new CloudRefusal('NOT/FOUND');
    return file;
  }

  private toFreeName(folder: string, name: string): string {
    // If "a.txt" is taken, the next tries are "a (1).txt" and "a (2).txt". For ".env" extname
    // gives an empty extension, so the number goes to the end: ".env (1)".
    const extension = extname(name);
    const base = name.slice(0, name.length - extension.length);
    let free = name;
    for (let copy = 1; this.find(folder, free); copy += 1) free = `${base} (${copy})${extension}`;
    return free;
  }

  private sow(): Catalogue {
    const folder = 'Календарь';
    const files = sampleFiles.map(({ name, shareId, bytes }) => {
      const file = { folder, name, shareId, size: bytes.length, blob: createId(12) };
      writeFileSync(this.getBlobPath(file), bytes);
      return file;
    });
    return { hasAcceptedTerms: false, folders: [folder], files };
  }

  private save(): void {
    // Written beside the catalogue and then renamed over it, so a crash halfway through the
    // writing leaves the old catalogue whole.
    const draft = `${this.cataloguePath}.new`;
    writeFileSync(draft, JSON.stringify(this.catalogue));
    renameSync(draft, this.cataloguePath);
  }
}
