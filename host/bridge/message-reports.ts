import type { AnswerPost, MessagesPost, ViewMessage } from './host-view';
import { onNextTurn } from './next-turn';
import { writeBody, writeJson } from './write-body';

export interface Reply {
  result?: unknown;
  failure?: unknown;
  events?: { type: string; payload?: unknown }[];
}

type Writer = (post: unknown) => string | Promise<string | Blob>;

/** Kept from before the page's own scripts: some of them count or change every request. */
const request = window.fetch.bind(window);
/** A request that outlives its document may carry no more than this. */
const keepaliveLimit = 60_000;

/** Brings every message to the server, in order, and fetches the answers. */
export class MessageReports {
  private waiting: ViewMessage[] = [];
  private onArrival: (() => void)[] = [];
  private isPosting = false;

  constructor(private readonly view: string) {
    // What was said last, such as a setting stored just before a reload, must not be lost.
    window.addEventListener('pagehide', () => {
      if (this.waiting.length > 0) void this.postMessages(writeJson);
    });
  }

  tell(message: ViewMessage): void {
    this.waiting.push(message);
    void this.postWaiting();
  }

  /** Goes out after what was told before, and holds up nothing that is told later. */
  async ask(message: ViewMessage): Promise<Reply> {
    this.tell(message);
    await this.settled();
    const post: AnswerPost = { view: this.view, message };
    return (await this.post('answers', post)) ?? {};
  }

  /** Fulfilled when everything told so far has arrived. */
  settled(): Promise<void> {
    return new Promise((resolve) => {
      this.onArrival.push(resolve);
      void this.postWaiting();
    });
  }

  private async postWaiting(): Promise<void> {
    if (this.isPosting) return;
    this.isPosting = true;
    await new Promise<void>(onNextTurn);
    while (this.waiting.length > 0 || this.onArrival.length > 0) {
      const arrived = this.onArrival.splice(0);
      if (this.waiting.length > 0) await this.postMessages();
      for (const resolve of arrived) resolve();
    }
    this.isPosting = false;
  }

  private async postMessages(write: Writer = writeBody): Promise<void> {
    const post: MessagesPost = { view: this.view, messages: this.waiting.splice(0) };
    await this.post('messages', post, write);
  }

  private async post(
    path: string,
    post: AnswerPost | MessagesPost,
    write: Writer = writeBody,
  ): Promise<Reply | undefined> {
    const written = write(post);
    // A frame that is being removed does not live to the next microtask.
    const body = typeof written === 'string' ? written : await written;
    const send = (keepalive: boolean) =>
      request(`/host/bridge/${path}`, {
        method: 'POST',
        headers: { 'content-type': 'application/json' },
        body,
        keepalive,
      });
    try {
      const isSmall = typeof body === 'string' && body.length < keepaliveLimit;
      // The limit counts for all such requests together, so a small one may be refused as well.
      const response = await (isSmall ? send(true).catch(() => send(false)) : send(false));
      return response.status === 200 ? await response.json() : undefined;
    } catch {
      // The server was stopped: the page goes on without an answer, as with a native side that is silent.
      return undefined;
    }
  }
}
