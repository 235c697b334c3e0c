const LIMIT_BYTES = 64_000;

/** Counted by hand, because the native app's own engine has no encoder. */
function getUtf8Size(text: string): number {
  let size = 0;
  for (const character of text) {
    const code = character.codePointAt(0) ?? 0;
    size += 1 + Number(code > 0x7f) + Number(code > 0x7ff) + Number(code > 0xffff);
  }
  return size;
}

/** The latest lines of the log, which go along with every error report. */
export class TracerLogBuffer {
  private lines: string[] = [];
  private sizes: number[] = [];
  private totalSize = 0;
  private lineNumber = 0;

  append(text: string): void {
    const line = `#${this.lineNumber} ${Date.now()} | ${text}\n`;
    const size = getUtf8Size(line);
    this.lineNumber += 1;
    this.lines.push(line);
    this.sizes.push(size);
    this.totalSize += size;
    // The newest line stays, however long it is.
    let surplus = 0;
    while (this.totalSize > LIMIT_BYTES && surplus < this.lines.length - 1) {
      this.totalSize -= this.sizes[surplus] ?? 0;
      surplus += 1;
    }
    this.lines.splice(0, surplus);
    this.sizes.splice(0, surplus);
  }

  clear(): void {
    this.lines = [];
    this.sizes = [];
    this.totalSize = 0;
  }

  getText(): string {
    return this.lines.join('');
  }
}
