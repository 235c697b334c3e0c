/*
 * Keeps a table of handlers by name and one connection to a frame. A message passes the sender
 * checks, then the shape checks, then its handler, and the answer returns under the same id.
 */
import { toError } from '@/foundation/errors';
import { getMember, hasKey, isString } from '@/foundation/guards';

type PluginAnswer = { value: unknown };
export type PluginHandler = (payload: unknown) => PluginAnswer | Promise<PluginAnswer>;

interface Connection {
  remoteWindow: Window;
  /** An empty list allows nobody. */
  allowedOrigins: readonly string[];
}

/**
 * Answers the page of a video-call plug-in in a frame. It posts `{ id, method, payload }` and gets back
 * `{ id, value }` or `{ id, error }`.
 */
export class InternalSDK<Name extends string> {
  readonly handlers: Record<Name, { set: (handler: PluginHandler) => void }>;
  private readonly answers = new Map<string, PluginHandler>();
  private connection: Connection | undefined;

  constructor(names: readonly Name[]) {
    this.handlers = Object.create(null);
    for (const name of names) {
      this.handlers[name] = { set: (handler) => void this.answers.set(name, handler) };
    }
  }

  createConnections(connection: Connection): void {
    // A second call replaces the connection, while the listener is still added once, because the
    // browser ignores a repeated function.
    this.connection = connection;
    window.addEventListener('message', this.onMessage);
  }

  destroy(): void {
    this.connection = undefined;
    window.removeEventListener('message', this.onMessage);
  }

  /**
   * An arrow function in a field keeps its this and is the same reference for adding and removing
   * the listener.
   */
  private readonly onMessage = ({ source, origin, data }: MessageEvent<unknown>): void => {
    const { connection } = this;
    if (!connection || source !== connection.remoteWindow || !connection.allowedOrigins.includes(origin))
      return;
    if (!hasKey(data, 'id') || !hasKey(data, 'method') || !isString(data.method)) return;
    const { id } = data;
    // Uses the connection taken at arrival, so a slow answer still goes to the window that asked.
    void this.answer(data.method, getMember(data, 'payload')).then((answer) =>
      connection.remoteWindow.postMessage({ id, ...answer }, origin),
    );
  };

  private async answer(method: string, payload: unknown): Promise<PluginAnswer | { error: string }> {
    try {
      // Awaiting inside the try turns both a throw and a rejected promise into an error answer.
      return (await this.answers.get(method)?.(payload)) ?? { error: `No handler for ${method}` };
    } catch (error) {
      return { error: toError(error).message };
    }
  }
}
