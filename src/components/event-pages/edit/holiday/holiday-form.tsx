/*
 * Shows one holiday as a form that cannot be edited: the title stands above a scrolling body with
 * the times, the place, the description and the calendar. All of it comes from the form state that
 * the caller passes in, and nothing is kept or saved here. Besides drawing, it reports to
 * telemetry that a holiday was shown.
 */
import { useEffect } from 'react';
import {
  CalendarSelectField,
  DateTimeFormField,
  DateTimeRangeField,
  FlexGrowContainer,
  FormBody,
  FormScroll,
  FormSection,
  ValidatedInput,
} from '@/components/event-form';
import { EVENT_FORM_TEST_IDS, type EventFormState } from '@/components/form-model';
import { noop } from '@/foundation/functions';
import { getVexor } from '@/telemetry/radar';
import { getTestIdProps } from '@/ui/test-attributes';
import { LocationRow } from '../../location/location-row';
import styles from './holiday-form.module.css';
import { HTMLDescription } from './html-description';

/** A holiday is only ever read. */
export function HolidayForm({ state, className }: { state: EventFormState; className?: string }) {
  const { title, calendar, location, description } = state;

  // Both reports go out after the first render, and again when the calendar changes. Another
  // holiday of the same calendar sends nothing new while the component stays mounted.
  useEffect(() => {
    getVexor().send(`shw_${calendar.uid}`);
    getVexor().send('show_holiday');
  }, [calendar.uid]);

  // An empty place leaves out its whole row, and an empty description does the same.
  return (
    <FlexGrowContainer className={className} {...getTestIdProps('event-holiday-form')}>
      <ValidatedInput
        value={title}
        isEditable={false}
        autoFocus={false}
        className={styles.title}
        testId={EVENT_FORM_TEST_IDS.TITLE}
      />
      <FormScroll isEnabled>
        <FormBody>
          <FormSection>
            <DateTimeFormField readOnly>
              <DateTimeRangeField currentFormState={state} readOnly />
            </DateTimeFormField>
          </FormSection>
          <FormSection>
            {location.description && (
              <LocationRow value={location.description} geo={location.geo} isEditable={false} />
            )}
            <HTMLDescription value={description} />
          </FormSection>
          <FormSection>
            <CalendarSelectField
              formType="edit"
              calendar={calendar}
              isEditable={false}
              onSelect={noop}
              onScrollChange={noop}
              clickCalendars={noop}
            />
          </FormSection>
        </FormBody>
      </FormScroll>
    </FlexGrowContainer>
  );
}
