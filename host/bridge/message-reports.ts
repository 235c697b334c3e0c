import type { AnswerPost, MessagesPost, ViewMessage } from './host-view';
import { onNextTurn } from './next-turn';
import { writeBody, writeJson } from './write-body';

export interface Reply {
  result?: unknown;
  failure?: unknown;
  events?: { type: string; payload?: unknown }[];
}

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
    // A long post needs the time between the two events; a frame that is removed hears only the second.
    for (const type of ['beforeunload', 'pagehide']) window.addEventListener(type, () => this.postAtOnce());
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
    return (await this.post('answers', await writeBody(post))) ?? {};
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

  /** Messages stay in the list while their body is written, in case the page ends meanwhile. */
  private async postMessages(): Promise<void> {
    const post: MessagesPost = { view: this.view, messages: [...this.waiting] };
    const body = await writeBody(post);
    if (this.waiting[0] !== post.messages[0]) return;
    this.waiting.splice(0, post.messages.length);
    await this.post('messages', body);
  }

  /** A frame that is being removed does not live to the next microtask. */
  private postAtOnce(): void {
    const post: MessagesPost = { view: this.view, messages: this.waiting.splice(0) };
    if (post.messages.length > 0) void this.post('messages', writeJson(post));
  }

  private async post(path: string, body: string | Blob): Promise<Reply | undefined> {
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
