import { getMember, hasKey, isString } from '@/foundation/guards';

/** A message from the native side. */
export interface BridgeEvent {
  type: string;
  payload?: unknown;
}

export type BridgeListener = (event: BridgeEvent) => void;

/** Some hosts wrap the message as the detail of a browser event. */
export function readBridgeEvent(event: unknown): BridgeEvent {
  const detail = getMember(event, 'detail');
  if (hasKey(detail, 'type') && isString(detail.type)) {
    return { type: detail.type, payload: getMember(detail, 'data') };
  }
  return event as BridgeEvent;
}
