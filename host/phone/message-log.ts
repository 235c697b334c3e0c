import type { ViewMessage } from '../bridge/host-view';

export interface NotedMessage extends ViewMessage {
  id: number;
  view: string;
  at: Date;
}

const keptMessages = 3000;

/** Everything said over the bridges, for the panel beside the phone. */
export class MessageLog {
  private messages: readonly NotedMessage[] = [];
  private waiting: NotedMessage[] = [];
  private nextId = 1;
  private readonly listeners = new Set<() => void>();

  readonly get = (): readonly NotedMessage[] => this.messages;

  readonly subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };

  /** A starting page says hundreds of things at once: the list is drawn once for all of them. */
  add(view: string, message: ViewMessage): void {
    if (this.waiting.length === 0) setTimeout(() => this.publish(), 30);
    this.waiting.push({ ...message, view, id: this.nextId++, at: new Date() });
  }

  clear(): void {
    this.waiting = [];
    this.messages = [];
    this.publish();
  }

  private publish(): void {
    this.messages = [...this.messages, ...this.waiting].slice(-keptMessages);
    this.waiting = [];
    for (const listener of this.listeners) listener();
  }
}
