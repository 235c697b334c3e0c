import { omit } from 'es-toolkit';
import type { DetailedCalendar } from '@/client/models';
import { createPayloadToFormState } from '@/components/form-model';
import type { EventDraft, EventFormInitialState } from '@/components/form-services';
import { EventFormFocusField } from '@/config';
import { getDeviceTimezone } from '@/foundation/dates';
import { keepLastDay } from '../keep-hours';
import type { CreateAddress } from './read-create-address';

/** What the create form opens with: the address, and over it the draft or the copy that it stands for, if there is one. */
export function buildInitialState(
  { params, payload, metrics, eventToCopyUID }: CreateAddress,
  activeCalendar: DetailedCalendar | undefined,
  draft: EventDraft | undefined,
): EventFormInitialState {
  const eventFormState = createPayloadToFormState({
    createEventPayload: { ...payload, reminders: payload.reminders ?? activeCalendar?.reminders },
    activeCalendar,
  });
  const state = {
    // An address names the last day as it does the start: by the phone's clock.
    eventFormState: keepLastDay(eventFormState, getDeviceTimezone()),
    metrics,
    autoFocusField: params.focus ?? EventFormFocusField.title,
    hiddenFields: params.hiddenFields ?? [],
    // Until the rest of the event has come, also while the code that brings it is on its way.
    submitBlocks: { copy: Boolean(eventToCopyUID) },
  };
  if (!draft) return state;

  const {
    metrics: draftMetrics,
    from,
    to,
    timezone,
    ...fields
  } = omit(draft, ['draftUid', 'revision', 'rooms']);
  return {
    ...state,
    // A draft without reminders wants none of the calendar's.
    eventFormState: keepLastDay(
      { ...eventFormState, reminders: undefined, ...fields, from: new Date(from), to: new Date(to) },
      timezone,
    ),
    metrics: { ...metrics, ...draftMetrics, is_from_draft: metrics.is_from_draft },
    draftUid: draft.draftUid,
  };
}
