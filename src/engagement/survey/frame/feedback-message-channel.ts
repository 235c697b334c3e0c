/*
 * Sends and receives typed action messages between this page and one other window. Each handler
 * gets its own listener on this window, which filters by sender, type and action, and all of them
 * are removed together.
 */
import { isObject } from '@/foundation/guards';

const MESSAGE_TYPE = 'feedback-evt';

export interface FeedbackMessage {
  type: typeof MESSAGE_TYPE;
  action: string;
  params?: unknown;
}

/** Talks with one window of one origin, and hears nobody else. */
export class FeedbackMessageChannel {
  private listeners: ((event: MessageEvent<unknown>) => void)[] = [];

  constructor(
    private readonly target: Window,
    private readonly origin: string,
  ) {}

  send(action: string, params?: object): void {
    // The browser delivers this only if the window still shows a page of that origin.
    this.target.postMessage({ type: MESSAGE_TYPE, action, params }, this.origin);
  }

  addActionHandler(action: string, handler: (message: FeedbackMessage) => void): void {
    const listener = ({ origin, source, data }: MessageEvent<unknown>) => {
      // The origin alone would not tell two frames of the same service apart, so the source is
      // compared too.
      if (origin !== this.origin || source !== this.target) return;
      if (!isObject(data) || data.type !== MESSAGE_TYPE || data.action !== action) return;
      handler({ type: MESSAGE_TYPE, action, params: data.params });
    };
    // Removal needs the same function object.
    this.listeners.push(listener);
    window.addEventListener('message', listener);
  }

  clearActionHandlers(): void {
    for (const listener of this.listeners) window.removeEventListener('message', listener);
    this.listeners = [];
  }
}
