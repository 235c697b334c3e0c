/*
 * Sends statistics about failed storage work, one event for each kind of failure.
 */
import { getVexor } from '@/telemetry/radar';

export function sendStorageErrorStat(error: unknown): void {
  const statistics = getVexor();
  // Without `vexor` on the client, nothing is sent.
  if (!statistics.vexor) return;
  statistics.send('err_from_storage_work', { rlog: 'err_from_storage_work', rlog_message: { error } });
}

export function sendGetViewModeErrorStat(error: unknown): void {
  getVexor().send('get_view_mode_err', { rlog_message: { error } });
}

export function sendSetViewModeErrorStat(error: unknown): void {
  // Sends the error as text, unlike the two above, which pass it on as it is.
  getVexor().send('set_view_mode_err', { rlog_message: { error: String(error) } });
}
