import { selectIsOffline } from '@/client/network';
import { getVexor } from '@/telemetry/radar';

/** Drafts are mostly made for want of a network, so their statistics say whether there was one. */
export function sendDraftStatistic(name: string): void {
  getVexor().sendToTrakimo(name, { offline: selectIsOffline() });
}
