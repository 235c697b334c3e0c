/*
 * Keeps one table of handlers that answer and one of listeners that do not, both by message name.
 * `tell` and `ask` look a message up there after the session's faults had their say, so a fault
 * can delay, replace or swallow it.
 */
import { sleep } from '@/foundation/async';
import { messageFaults } from './faults/fault-kinds';
import type {
  HostSession,
  MessageHandler,
  MessageListener,
  NativeMessage,
  NativeReply,
} from './host-context';

/** Brings the messages of the web views to the services that know what to do. */
export class MessageCenter {
  private readonly handlers = new Map<string, MessageHandler>();
  private readonly listeners = new Map<string, MessageListener>();

  /**
   * A second handler for the same name replaces the first.
   */
  answer(name: string, handler: MessageHandler): void {
    this.handlers.set(name, handler);
  }

  hear(name: string, listener: MessageListener): void {
    this.listeners.set(name, listener);
  }

  getAnsweredNames(): string[] {
    return [...this.handlers.keys()];
  }

  getHeardNames(): string[] {
    return [...this.listeners.keys()];
  }

  tell(message: NativeMessage, session: HostSession): void {
    const listener = this.listeners.get(message.name);
    if (!listener) return;
    // Taken only once a listener is known, so a message that nobody hears uses up no fault.
    const fault = session.faults.take({ message: message.name }, messageFaults);
    if (!fault) listener(message, session);
    // Any fault other than a delay drops the message.
    if (fault?.kind !== 'delay') return;
    // The request is long answered: what is thrown now has nobody to go to, and would end the server.
    sleep(Number(fault.value))
      .then(() => listener(message, session))
      .catch((error) => console.error(`The delayed message "${message.name}" was refused:`, String(error)));
  }

  async ask(message: NativeMessage, session: HostSession): Promise<NativeReply | undefined> {
    const fault = session.faults.take({ message: message.name }, messageFaults);
    if (fault?.kind === 'hang') return { isSilent: true };
    if (fault?.kind === 'answer') return fault.value as NativeReply;
    if (fault?.kind === 'delay') await sleep(Number(fault.value));
    // The exact name wins. Otherwise the first registered name that ends in "::" and begins the
    // message's name is used: "DB::" would match "DB::ExecuteQueryNoTransaction". Without either,
    // the reply is undefined.
    const handler = this.handlers.get(message.name) ?? this.findFamily(message.name);
    return handler?.(message, session);
  }

  private findFamily(name: string): MessageHandler | undefined {
    return [...this.handlers].find(([known]) => known.endsWith('::') && name.startsWith(known))?.[1];
  }
}
