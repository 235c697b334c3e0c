/** One writes at a time, and only when nobody reads the same connection. Who reads never waits. */
export class WriteTurns {
  private readonly waiting: (() => void)[] = [];
  private readers = 0;
  private isWriting = false;

  /** Whether a writer is at work or waits for the readers. */
  get isWanted(): boolean {
    return this.isWriting || this.waiting.length > 0;
  }

  /** Answers the function that ends the reading. */
  read(): () => void {
    this.readers += 1;
    return () => {
      this.readers -= 1;
      this.admit();
    };
  }

  /** Answers, once it is the caller's turn, the function that ends it. */
  async write(): Promise<() => void> {
    await new Promise<void>((resolve) => {
      this.waiting.push(resolve);
      this.admit();
    });
    return () => {
      this.isWriting = false;
      this.admit();
    };
  }

  private admit(): void {
    if (this.isWriting || this.readers > 0) return;
    const enter = this.waiting.shift();
    if (!enter) return;
    this.isWriting = true;
    enter();
  }
}
