/*
 * Splits the query string into form payload, metrics, draft uid and the event to copy. The raw
 * search is returned too, so that useStartInUserZone can read it anew for a fresh proposed start.
 */
import { pick } from 'es-toolkit';
import type { CreateEventPayload } from '@/components/form-model';
import type { EventFormMetrics } from '@/components/form-services';
import { getSearchParams, normalizeUrlParams, parseCreateEventActionParams } from '@/navigation';

/** Everything that the address of the create page says. */
export function readCreateAddress(search: string) {
  const {
    utm_source: utmSource,
    utm_medium: utmMedium,
    utm_campaign: utmCampaign,
    utm_content: utmContent,
    eventToCopyUID,
    eventToCopyCalendarUID,
    eventToCopyRecurrenceUID,
    ...query
  } = getSearchParams(search);
  const params = parseCreateEventActionParams(normalizeUrlParams(query));
  // An empty draftUid becomes undefined and counts as no draft, so is_from_draft is 0.
  const draftUid = query.draftUid || undefined;

  // The picked query values come last and override parsed ones of the same name; a key the query
  // lacks leaves the parsed value.
  const payload: CreateEventPayload = {
    ...params,
    ...pick(query, ['title', 'description', 'location', 'call', 'color']),
  };
  const metrics: EventFormMetrics = {
    utmMetrics: { utmSource, utmMedium, utmCampaign, utmContent },
    create: { createContent: query.createContent },
    is_from_draft: draftUid ? 1 : 0,
  };
  return {
    search,
    params,
    payload,
    metrics,
    draftUid,
    isUnsaved: Boolean(query.isUnsaved),
    eventToCopyUID,
    eventToCopyCalendarUID,
    eventToCopyRecurrenceUID,
  };
}

export type CreateAddress = ReturnType<typeof readCreateAddress>;
