import { getTypeNames } from './type-names';

/** An event type, or a record that becomes an event: its type and whatever the listeners should find on it. */
export type EventSource = string | { type: string; [field: string]: unknown };

/** What the listeners of a triggered event receive first, with the fields of the record it was made from. */
export class EmitterEvent {
  type: string;
  target: unknown;
  details: unknown;
  /** What the listeners answered. */
  result: unknown;
  defaultPrevented = false;
  propagationStopped = false;
  [field: string]: unknown;

  constructor(source: EventSource) {
    if (typeof source !== 'string') Object.assign(this, source);
    this.type = getTypeNames(typeof source === 'string' ? source : source.type).normalized;
  }

  /** Only a mark: whoever triggered the event asks for it afterwards. */
  preventDefault(): void {
    this.defaultPrevented = true;
  }

  isDefaultPrevented(): boolean {
    return this.defaultPrevented;
  }

  stopPropagation(): void {
    this.propagationStopped = true;
  }

  isPropagationStopped(): boolean {
    return this.propagationStopped;
  }
}

/** An event that already exists stays the same record. */
export function toEmitterEvent(source: EventSource): EmitterEvent {
  return source instanceof EmitterEvent ? source : new EmitterEvent(source);
}
