/*
 * Fits the general EventForm for a new event: submitting runs createEvent, and the outcome goes to
 * the handlers that the page passes in. keepEvent reaches the footer through renderFooter, since
 * EventForm itself does not take it.
 */
import { useCallback, useEffect } from 'react';
import { EventForm, type EventFormProps } from '@/components/event-form';
import { getLocalStart } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { Access } from '@/config';
import { SPEC_PROJECT } from '@/config/constants';
import { getSpecProjectPrefill, hasSpecProject } from '@/engagement/special-projects';
import { useLatestRef } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';
import { useViewContext } from '@/ui/view-state';
import { formSlots } from '../form-slots';
import { CreateEventFormFooter } from './create-event-form-footer';
import type { CreateFormMetrics } from './create-statistics';
import { useCreateEvent } from './use-create-event';

/**
 * What the host may set. The other props are fixed in the JSX below, after the spread, so they
 * would win over a passed one.
 */
type PassedOn =
  | 'className'
  | 'onClose'
  | 'isExistCross'
  | 'isExistFreeBusyButton'
  | 'isClickedOutside'
  | 'isCanShowShortForm';

interface CreateEventFormProps extends Pick<EventFormProps, PassedOn> {
  onCreateSuccess: (created: { from: Date }) => Promise<void>;
  onCreateError: (error: unknown, retry: () => void) => number | undefined;
}

function useCreateFormMetrics(): CreateFormMetrics {
  const { viewMode } = useViewContext();
  const { currentFormState: state, metrics } = useEventFormState();
  // A special project's prefill replaces the form's metrics altogether. Either is spread after the
  // view mode, so a source of its own wins.
  const origin = SPEC_PROJECT && hasSpecProject(state) ? getSpecProjectPrefill(state.specProject) : metrics;
  return { source: viewMode, ...origin };
}

export function CreateEventForm({ onCreateSuccess, onCreateError, ...formProps }: CreateEventFormProps) {
  const metrics = useCreateFormMetrics();
  const { createEvent, keepEvent } = useCreateEvent({
    metrics,
    // A whole-day event is stored from midnight UTC: 17 March would read as the evening of the
    // 16th in Los Angeles. Hence the local start is passed on.
    onSuccess: (state) => onCreateSuccess({ from: getLocalStart(state) }),
    onError: onCreateError,
  });

  // A new function here would render the memoized footer again, so it changes only with keepEvent.
  const renderFooter: EventFormProps['renderFooter'] = useCallback(
    (actions) => <CreateEventFormFooter {...actions} keepEvent={keepEvent} />,
    [keepEvent],
  );

  // Through the ref the effect reads the metrics without depending on their value, so a later
  // change does not report the opening twice.
  const latestMetrics = useLatestRef(metrics);
  useEffect(
    () => getVexor().sendImmediately('init_create_event', { dwh: latestMetrics.current }),
    [latestMetrics],
  );

  return (
    <EventForm
      {...formProps}
      mode="create"
      testId="form-small-create"
      access={Access.FULL}
      isEditable
      isConfroom={false}
      isShowEmoji
      submitOnEnter
      slots={formSlots}
      onSubmit={createEvent}
      renderFooter={renderFooter}
    />
  );
}
