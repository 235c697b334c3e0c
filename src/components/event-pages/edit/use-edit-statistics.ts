/*
 * Sends telemetry about the event in the edit form: one record of the form with the kind of its
 * calendar, and another one, named after the source, for those sources that the guard lets
 * through. Each has an effect of its own, so a change of source does not repeat the record of the
 * form.
 */
import { useEffect } from 'react';
import { isIcsOrMlEvent, useEventFormState } from '@/components/form-services';
import { CALENDAR_KIND_BY_TYPE, CalendarKind, type CalendarType } from '@/config';
import { EVENT_COLORS_ENABLED } from '@/config/constants';
import { useLatestCallback } from '@/foundation/state/react';
import { EFormRadarNames, ERadarTFeatures, getVexor } from '@/telemetry/radar';
import type { PageEvent } from './page-event';

/** Reports what kind of event has been opened. */
export function useEditStatistics({ isOrganizer, source }: PageEvent): void {
  const { initialFormState, currentFormState } = useEventFormState();
  const { calendar, color } = initialFormState;

  const reportRender = useLatestCallback((type: CalendarType, eventColor: string) => {
    const kind = CALENDAR_KIND_BY_TYPE[type];
    // For these two kinds the fields about people are missing from the record, which differs from
    // sending 0 for "no".
    const hasPeople = kind !== CalendarKind.SUBSCRIBED && kind !== CalendarKind.ML;
    getVexor().send(EFormRadarNames.renderForm(ERadarTFeatures.EDIT_FORM), {
      dwh: {
        event_type: kind,
        ...(EVENT_COLORS_ENABLED && { color: Boolean(eventColor) }),
        ...(hasPeople && {
          is_owner: Number(isOrganizer),
          flag_invite_others: Number(currentFormState.attendeesCanInvite),
        }),
      },
    });
  });
  // Type and colour come from the initial state, so picking another colour in the form does not
  // report again.
  useEffect(() => reportRender(calendar.type, color), [calendar.type, color, reportRender]);

  useEffect(() => {
    if (source && isIcsOrMlEvent(source)) getVexor().send(`open_event_${source.toLowerCase()}`);
  }, [source]);
}
