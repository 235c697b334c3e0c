/*
 * Sends a named strip event to telemetry, its parameters under `dwh`.
 */
import { getVexor } from '@/telemetry/radar';

export function sendStripStat(name: string, dwh: Record<string, string | boolean>): void {
  getVexor().send(name, { dwh });
}
