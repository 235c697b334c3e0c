/*
 * Shows the ranges of a series as radio buttons inside the comment popup and joins both answers:
 * `CommentPopup` supplies the comment on submit, and the range selected at that moment is put
 * before it. The selected range also goes to the check for busy rooms, whose message becomes the
 * popup's error only where `needsFreeRooms` is set.
 */
import { useState } from 'react';
import { useBusyConfroomsMessage } from '@/components/form-services';
import { RecurrenceRange } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { Radio } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { ConfroomsFormError } from '../rooms/confrooms-form-error';
import { CommentPopup } from './comment-popup';
import { messages } from './messages';
import styles from './range-dialogs.module.css';

/**
 * The order here is the order on the screen, from the narrowest range to the widest.
 */
const choices = [
  { range: RecurrenceRange.ONE, label: messages.rangeOne, testId: 'popup-recurrence-one' },
  { range: RecurrenceRange.FOLLOWING, label: messages.rangeFollowing, testId: 'popup-recurrence-following' },
  { range: RecurrenceRange.ALL, label: messages.rangeAll, testId: 'popup-recurrence-all' },
];

interface RecurrencePopupProps {
  recurrenceTypeText: string;
  subject?: string | undefined;
  recurrencePlaceholder?: string;
  recurrenceAcceptButtonText: string;
  handleSubmit: (range: RecurrenceRange, comment: string) => void;
  isLoading?: boolean;
  hideComment?: boolean;
  /** The whole series is offered whatever this says. */
  hideRange?: RecurrenceRange;
  /** A taken room forbids a change, but not an answer or a deletion. */
  needsFreeRooms?: boolean;
}

/** Asks which occurrences of a series an action is meant for. */
export function RecurrencePopup({
  recurrenceTypeText,
  subject,
  recurrencePlaceholder = '',
  recurrenceAcceptButtonText,
  handleSubmit,
  isLoading,
  hideComment,
  hideRange,
  needsFreeRooms,
}: RecurrencePopupProps) {
  // The preselected range has to be one that is offered: with ONE hidden it is FOLLOWING,
  // otherwise ONE. It is worked out on the first render only, so a later change of `hideRange`
  // does not move it.
  const [selected, setSelected] = useState<RecurrenceRange>(
    hideRange === RecurrenceRange.ONE ? RecurrenceRange.FOLLOWING : RecurrenceRange.ONE,
  );
  // Asked for on each render, even if the message is not shown, because a hook may not be called
  // conditionally.
  const busyRooms = useBusyConfroomsMessage(selected);
  // Hiding ONE leaves FOLLOWING and ALL; hiding ALL removes nothing, because ALL passes the first
  // test.
  const offered = choices.filter(({ range }) => range === RecurrenceRange.ALL || range !== hideRange);

  return (
    <CommentPopup
      commentTypeText={recurrenceTypeText}
      subject={subject}
      commentPlaceholder={recurrencePlaceholder}
      commentAcceptButtonText={recurrenceAcceptButtonText}
      hideComment={hideComment}
      isLoading={isLoading}
      error={needsFreeRooms && busyRooms && <ConfroomsFormError error={busyRooms} />}
      handleSubmit={(comment) => handleSubmit(selected, comment)}
    >
      <div role="radiogroup" aria-label={recurrenceTypeText} className={styles.ranges}>
        {offered.map(({ range, label, testId }) => (
          <Radio
            key={range}
            name="recurrence"
            value={range}
            checked={range === selected}
            onChange={() => setSelected(range)}
            {...getTestIdProps(testId)}
          >
            <span className={styles.range}>{formatMessage(label)}</span>
          </Radio>
        ))}
      </div>
    </CommentPopup>
  );
}
