/*
 * Reports a theme failure to telemetry; text goes as it is, anything else inside an object.
 */
import { isString } from '@/foundation/guards';
import { getVexor } from '@/telemetry/radar';

export function reportThemeError(statistic: string, error: unknown): void {
  getVexor().send(statistic, { rlog: 'theme_error', rlog_message: isString(error) ? error : { error } });
}
