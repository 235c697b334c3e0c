import { hasKey, isString } from '@/foundation/guards';

/** A message from the native side. */
export interface BridgeEvent {
  type: string;
  payload?: unknown;
}

export type BridgeListener = (event: BridgeEvent) => void;

/** Some hosts wrap the message as the detail of a browser event. */
export function readBridgeEvent(event: unknown): BridgeEvent {
  const detail = hasKey(event, 'detail') ? event.detail : undefined;
  if (hasKey(detail, 'type') && isString(detail.type)) {
    return { type: detail.type, payload: hasKey(detail, 'data') ? detail.data : undefined };
  }
  return event as BridgeEvent;
}
