/*
 * Fills an empty week with a mascot, a title that names the dates and a button that creates an
 * event. For as long as it is mounted, the frame's add button is hidden.
 */
import { useEffect } from 'react';
import { formatDateRangeText } from '@/config/date-texts';
import type { DayInterval } from '@/foundation/dates';
import { formatMessage, NBSP } from '@/foundation/messages';
import { EmptyStateStub, MascotVariant } from '@/ui/elements';
import { toggleAddButtonVisibility, useCreateEventButton } from '../../frame';
import { AGENDA_TEST_IDS } from '../agenda-test-ids';
import { messages } from '../messages';

export function AgendaEmptyStub({ from, to }: DayInterval) {
  const createEvent = useCreateEventButton();

  // The stub has such a button of its own.
  useEffect(() => {
    toggleAddButtonVisibility('hide');
    // Without this the add button would stay hidden after the stub is gone. The empty dependency
    // list means that a mere change of week does not toggle it.
    return () => toggleAddButtonVisibility('show');
  }, []);

  return (
    <EmptyStateStub
      flexGrow
      mascotVariant={MascotVariant.GRINNING}
      title={formatMessage(messages.nothingPlanned, { nbsp: NBSP, interval: formatDateRangeText(from, to) })}
      buttonText={formatMessage(messages.createEventButtonText)}
      onButtonClick={createEvent}
      testId={AGENDA_TEST_IDS.emptyState}
      buttonTestId={AGENDA_TEST_IDS.emptyStateCreateEventButton}
    />
  );
}
