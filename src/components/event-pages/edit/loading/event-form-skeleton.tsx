/*
 * Draws a busy, read-only outline of the event form while the event loads. Title and times come
 * from the Apollo cache if they are there, still current and valid; otherwise placeholders stand
 * for them.
 */
import { useQuery } from '@apollo/client/react';
import { range } from 'es-toolkit';
import { toDisplayDates } from '@/client/models';
import { FormField } from '@/components/controls';
import {
  DateTimeFormField,
  DateTimeRangeField,
  FlexGrowContainer,
  FormBody,
  FormScroll,
  FormSection,
  ValidatedInput,
} from '@/components/event-form';
import { getDefaultEventFormState } from '@/components/form-model';
import { Skeleton } from '@/kit';
import { hasTimes } from '../has-times';
import { isOutdated } from '../saving/own-saves';
import { EventOutline, type EventOutlineVariables } from './event-outline.generated';
import styles from './loading.module.css';

function LoadingRows({ count }: { count: number }) {
  return (
    <FormSection>
      {range(count).map((position) => (
        <FormField key={position} isLoading />
      ))}
    </FormSection>
  );
}

/** Stands in the form's place until the event has come. A list, such as the invitations, knows a part of it. */
export function EventFormSkeleton(uri: EventOutlineVariables) {
  // With cache-only no request is sent, and data stays undefined unless the cache has all four
  // fields of the outline.
  const { data } = useQuery(EventOutline, { variables: uri, fetchPolicy: 'cache-only' });
  // The order matters: the times are checked before toDisplayDates gets them. One failed check
  // hides title and times together.
  const known = data?.event && !isOutdated(uri) && hasTimes(data.event) && toDisplayDates(data.event);

  // Known times replace the first three rows, while the other 2 + 3 are drawn either way. The
  // default form state fills in the fields that the outline does not fetch.
  return (
    <FlexGrowContainer aria-busy>
      <div className={styles.title}>
        {known ? (
          <ValidatedInput value={known.title} isEditable={false} autoFocus={false} />
        ) : (
          <Skeleton width="60%" height={24} />
        )}
      </div>
      <FormScroll isEnabled={false}>
        <FormBody>
          {known ? (
            <FormSection>
              <DateTimeFormField readOnly>
                <DateTimeRangeField currentFormState={{ ...getDefaultEventFormState(), ...known }} readOnly />
              </DateTimeFormField>
            </FormSection>
          ) : (
            <LoadingRows count={3} />
          )}
          <LoadingRows count={2} />
          <LoadingRows count={3} />
        </FormBody>
      </FormScroll>
    </FlexGrowContainer>
  );
}
