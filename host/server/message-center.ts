import { messageFaults } from './fault-kinds';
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
    const fault = session.faults.take({ message: message.name }, messageFaults);
    if (fault?.kind === 'delay') setTimeout(() => listener(message, session), Number(fault.value));
    else if (!fault) listener(message, session);
  }

  async ask(message: NativeMessage, session: HostSession): Promise<NativeReply | undefined> {
    const fault = session.faults.take({ message: message.name }, messageFaults);
    if (fault?.kind === 'hang') return new Promise(() => undefined);
    if (fault?.kind === 'answer') return fault.value as NativeReply;
    if (fault?.kind === 'delay') await new Promise((resolve) => setTimeout(resolve, Number(fault.value)));
    const handler = this.handlers.get(message.name) ?? this.findFamily(message.name);
    return handler?.(message, session);
  }

  private findFamily(name: string): MessageHandler | undefined {
    return [...this.handlers].find(([known]) => known.endsWith('::') && name.startsWith(known))?.[1];
  }
}
