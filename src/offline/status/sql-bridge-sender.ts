import { isObject } from '@/foundation/guards';
import { nativeBridge, ZuntalBridgeService, zuntalBridge } from '@/storage/bridge';
import type { SqlBridge } from '@/storage/db';

let bridge: SqlBridge | undefined;

/** Carries "DB::" messages to whichever app hosts the page. */
export const sqlBridgeSender: SqlBridge = {
  async send(type, payload) {
    bridge ??= ZuntalBridgeService.get().exists ? zuntalBridge : nativeBridge;
    const answer = await bridge.send(type, payload);
    // The older path of the bridge takes the message and gives nothing back.
    if (!isObject(answer)) throw new Error(`No answer to ${type}`);
    return answer;
  },
};
