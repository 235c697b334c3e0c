/*
 * Sends telemetry about an address that opens the create form, once when it is read and again
 * after its event exists. Both steps take the same parsed address and return nothing.
 */
import { hasKey, isBoolean, isPlainObject, isString } from '@/foundation/guards';
import { getVexor } from '@/telemetry/radar';
import type { CreateAddress } from './read-create-address';

/** What the data warehouse is told about a create form. */
export type CreateFormMetrics = Record<string, unknown>;

export function reportAddressOpened({ params, search }: CreateAddress): void {
  const rlog = 'event_urls';
  // A parse error wins over createSource, so such an address is reported with its raw query and
  // not as opened.
  if (params.queryParseError) {
    const error = 'create_event_url_parse_error';
    getVexor().send(error, { rlog, rlog_message: { error, query: search } });
  } else if (params.createSource) {
    getVexor().send('create_event_url_open', { rlog, rlog_message: { payload: params } });
  }
}

/** Whoever made the link wants to hear that it led to an event. */
export function reportAddressSucceeded({ params: { createSource, metric } }: CreateAddress): void {
  if (createSource) getVexor().sendImmediately('create_event_url_create_success');
  // Without a string label nothing more is sent. Params or ga of the wrong type become undefined,
  // and the label still goes out.
  if (!hasKey(metric, 'label') || !isString(metric.label)) return;
  const params = hasKey(metric, 'params') && isPlainObject(metric.params) ? metric.params : undefined;
  const ga = hasKey(metric, 'ga') && (isBoolean(metric.ga) || isString(metric.ga)) ? metric.ga : undefined;
  getVexor().sendImmediately(metric.label, params, ga);
}
