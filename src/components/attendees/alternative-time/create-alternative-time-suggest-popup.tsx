/*
 * Shows an event's original time beside the proposed one, takes an optional comment and sends the
 * proposal. The comment and its length check live in the popup, while the busy flag comes from the
 * mutation hook. Sending goes through the hook; a toast then tells of success or failure, and the
 * popup closes in both cases. Only the proposed event is sent, the original one is there to
 * compare.
 */
import { format } from 'date-fns';
import { useState } from 'react';
import { showRequestError } from '@/client/models';
import { AppButton, FormField, Input } from '@/components/controls';
import { formatTime } from '@/components/form-model';
import type { Interval } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { capitalize } from '@/foundation/text';
import { Footnote, Title } from '@/kit';
import { Icon24Clock, Icon24Message } from '@/kit/icons';
import { useModalManager } from '@/ui/modals';
import { useWhileMounted } from '@/ui/screen';
import { createTestIdPrefixer, getTestIdProps } from '@/ui/test-attributes';
import { NOTIFY_SUCCESS_TEST_IDS, notifyStack } from '@/ui/toasts';
import { toUserZoneIfEnabled } from '@/ui/view-state';
import styles from './alternative-time.module.css';
import { messages } from './messages';
import {
  AlternativeTimeSuggestErrorMessages,
  useCreateAlternativeTimeSuggest,
} from './use-create-alternative-time-suggest';

/**
 * Counted by `length`, in UTF-16 units: 88 still pass, 89 show the error, and many emoji count as
 * two.
 */
const MAX_COMMENT_LENGTH = 88;
const toTestId = createTestIdPrefixer('create-alternative-time-suggest-popup');

interface TimedEvent extends Interval {
  uid: string;
  calendar: { uid: string };
  recurrenceID?: string | null;
}

interface SuggestPopupProps {
  originalEvent: TimedEvent;
  /** The same event at the proposed time. */
  updatedEvent: TimedEvent;
}

/**
 * Ties the modal's id to its props in the shared type, so the id and the props must be changed
 * together.
 */
declare module '@/ui/modals' {
  interface ModalPropsById {
    create_alternative_time_suggest_popup: SuggestPopupProps;
  }
}

/**
 * `kind` only goes into the test ids, which keeps the two blocks apart, as in `original-from` and
 * `updated-from`.
 */
function TimeBlock({ title, kind, from, to }: Interval & { title: string; kind: 'original' | 'updated' }) {
  return (
    <section className={styles.block}>
      <Title level="3" Component="h3">
        {title}
      </Title>
      <FormField icon={<Icon24Clock />}>
        <div className={styles.time}>
          <span className={styles.date} {...getTestIdProps(toTestId(`${kind}-date`))}>
            {capitalize(format(from, 'EEEEEE, d MMM'))}
          </span>
          <span {...getTestIdProps(toTestId(`${kind}-from`))}>{formatTime(from)}</span>–
          <span {...getTestIdProps(toTestId(`${kind}-to`))}>{formatTime(to)}</span>
        </div>
      </FormField>
    </section>
  );
}

export function CreateAlternativeTimeSuggestPopup({ originalEvent, updatedEvent }: SuggestPopupProps) {
  const manager = useModalManager();
  // Called after an await in `send`, by which time the popup may already have been closed.
  const close = useWhileMounted(() => manager?.closeActiveModal());
  const { createAlternativeTimeSuggest, loading } = useCreateAlternativeTimeSuggest();
  const [comment, setComment] = useState('');
  // Derived on each render and not kept in state, so it cannot fall out of step with the comment.
  const isTooLong = comment.length > MAX_COMMENT_LENGTH;

  // Never rejects because of a failed request: the catch turns that into a toast, which is why the
  // click handler can drop the promise. The length limit is kept by the disabled button; here only
  // a running request stops a second one.
  async function send(): Promise<void> {
    if (loading) return;
    const { uid, calendar, recurrenceID, from, to } = updatedEvent;
    try {
      // The await must stay inside the try, or a rejected mutation would skip the error toast.
      // `toISOString` writes both instants in UTC, whatever zone the dates were shown in.
      await createAlternativeTimeSuggest({
        uri: { uid, calendar: calendar.uid, recurrenceID },
        input: {
          from: toUserZoneIfEnabled(from).toISOString(),
          to: toUserZoneIfEnabled(to).toISOString(),
          comment,
        },
      });
      notifyStack.showSuccess({
        comment: formatMessage(messages.sent),
        testId: NOTIFY_SUCCESS_TEST_IDS.CreateEventTimeSuggest,
      });
    } catch (error) {
      // The messages are created here, at the time of the failure, so their texts are formatted
      // only when needed.
      showRequestError(new AlternativeTimeSuggestErrorMessages(), error);
    }
    // Outside the try, so it follows the error toast as well; a comment typed before a failure
    // goes with the popup.
    close();
  }

  // An empty comment may be sent. One that is too long stays in the field, marked as invalid, and
  // blocks the button until it is shortened.
  return (
    <div>
      <Title level="1" Component="h2" className={styles.title}>
        {formatMessage(messages.title)}
      </Title>
      <TimeBlock
        kind="original"
        title={formatMessage(messages.original)}
        from={originalEvent.from}
        to={originalEvent.to}
      />
      <TimeBlock
        kind="updated"
        title={formatMessage(messages.proposed)}
        from={updatedEvent.from}
        to={updatedEvent.to}
      />
      <FormField icon={<Icon24Message />}>
        <Input
          autoFocus
          value={comment}
          placeholder={formatMessage(messages.reason)}
          aria-label={formatMessage(messages.reason)}
          aria-invalid={isTooLong}
          testId={toTestId('comment')}
          onChange={setComment}
        />
        {isTooLong && (
          <div role="alert" className={styles.error} {...getTestIdProps(toTestId('comment-input-error'))}>
            <Footnote>{formatMessage(messages.tooLong)}</Footnote>
          </div>
        )}
      </FormField>
      <AppButton
        size="l"
        className={styles.send}
        loading={loading}
        disabled={isTooLong}
        testId={toTestId('submit')}
        onClick={() => void send()}
      >
        {formatMessage(messages.send)}
      </AppButton>
    </div>
  );
}
