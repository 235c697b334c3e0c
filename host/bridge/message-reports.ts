import type { AnswerPost, MessagesPost, ViewMessage } from './host-view';
import { keepLastWords, postLastWords } from './last-words';
import { onNextTurn } from './next-turn';
import { writeBody, writeJson } from './write-body';

export interface Reply {
  result?: unknown;
  failure?: unknown;
  events?: { type: string; payload?: unknown }[];
  isSilent?: boolean;
}

/** Kept from before the page's own scripts: some of them count or change every request. */
const request = window.fetch.bind(window);
/** A request that outlives its document may carry no more than this. */
const keepaliveLimit = 60_000;
const MOST_WAITING = 50;

/** Brings every message to the server, in order and once, and fetches the answers. */
export class MessageReports {
  private readonly documentId = Math.random().toString(36).slice(2);
  /** Those on their way too: every post begins with the oldest, so none can overtake another. */
  private readonly unconfirmed: ViewMessage[] = [];
  private confirmedCount = 0;
  private onArrival: (() => void)[] = [];
  private isPosting = false;

  /** The `keeper` makes the last post: a window that outlives this one, where there is any. */
  constructor(
    private readonly view: string,
    private readonly keeper: Window,
  ) {
    postLastWords(view);
    // What was said last, such as a setting stored just before a reload, must not be lost.
    // A frame that is removed hears only the second of these events.
    for (const type of ['beforeunload', 'pagehide']) window.addEventListener(type, () => this.postAtOnce());
  }

  tell(message: ViewMessage): void {
    this.unconfirmed.push(message);
    // Nobody waits for the lines of the log, which are most of what a page says: they go along with the rest.
    if (message.name !== 'SendLog' || this.unconfirmed.length >= MOST_WAITING) void this.postWaiting();
  }

  /** Goes out after what was told before, and holds up nothing that is told later. */
  async ask(message: ViewMessage): Promise<Reply> {
    // A native database answers within a millisecond or two: three requests for each statement would be another device.
    if (message.name.startsWith('DB::')) return this.send({ view: this.view, message, isNew: true });
    this.tell(message);
    const post: AnswerPost = { view: this.view, message };
    // The page waits two seconds for a stored text: too little for three requests in a row on a busy machine.
    if (message.name.startsWith('ReadData')) post.before = this.getUnconfirmed();
    else await this.settled();
    return this.send(post);
  }

  private async send(post: AnswerPost): Promise<Reply> {
    return (await this.post('answers', await writeBody(post))) ?? {};
  }

  /** Fulfilled when everything told so far has arrived. */
  settled(): Promise<void> {
    return new Promise((resolve) => {
      this.onArrival.push(resolve);
      void this.postWaiting();
    });
  }

  private getUnconfirmed(): MessagesPost {
    const { view, documentId, confirmedCount } = this;
    return { view, documentId, offset: confirmedCount, messages: [...this.unconfirmed] };
  }

  private async postWaiting(): Promise<void> {
    if (this.isPosting) return;
    this.isPosting = true;
    await new Promise<void>(onNextTurn);
    while (this.unconfirmed.length > 0 || this.onArrival.length > 0) {
      const arrived = this.onArrival.splice(0);
      if (this.unconfirmed.length > 0) await this.postMessages();
      for (const resolve of arrived) resolve();
    }
    this.isPosting = false;
  }

  private async postMessages(): Promise<void> {
    const post = this.getUnconfirmed();
    await this.post('messages', await writeBody(post));
    this.unconfirmed.splice(0, post.messages.length);
    this.confirmedCount += post.messages.length;
  }

  /** A frame that is being removed does not live to the next microtask. */
  private postAtOnce(): void {
    if (this.unconfirmed.length === 0) return;
    const body = writeJson(this.getUnconfirmed());
    keepLastWords(this.view, body);
    void this.post('messages', body, this.keeper === window ? request : this.keeper.fetch.bind(this.keeper));
  }

  private async post(path: string, body: string | Blob, by = request): Promise<Reply | undefined> {
    const send = (keepalive: boolean) =>
      by(`/host/bridge/${path}`, {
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
