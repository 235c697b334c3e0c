export type AccessMode = 'readonly' | 'readwrite';

interface Waiting {
  mode: AccessMode;
  enter: () => void;
}

/**
 * Any number may read at a time, or one may write. First come, first served, so that a stream of readers
 * never keeps a writer waiting for ever.
 */
export class AccessQueue {
  private readonly waiting: Waiting[] = [];
  private readers = 0;
  private isWriting = false;

  /** Answers, once it is the caller's turn, the function that ends it. */
  async enter(mode: AccessMode): Promise<() => void> {
    await new Promise<void>((resolve) => {
      this.waiting.push({ mode, enter: resolve });
      this.admit();
    });
    return () => this.leave(mode);
  }

  private leave(mode: AccessMode): void {
    if (mode === 'readonly') this.readers -= 1;
    else this.isWriting = false;
    this.admit();
  }

  private admit(): void {
    for (let next = this.waiting[0]; next && this.isFree(next.mode); next = this.waiting[0]) {
      this.waiting.shift();
      if (next.mode === 'readonly') this.readers += 1;
      else this.isWriting = true;
      next.enter();
    }
  }

  private isFree(mode: AccessMode): boolean {
    return !this.isWriting && (mode === 'readonly' || this.readers === 0);
  }
}
