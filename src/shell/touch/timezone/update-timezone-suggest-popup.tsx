/*
 * Asks whether to move the calendar to the zone it is given and reports that the question was
 * shown. The caller supplies the zone and what each answer does; a click runs that answer and then
 * closes the active modal. Nothing about the zone is stored or changed here.
 */
import { useEffect } from 'react';
import { IS_TOUCH } from '@/config/constants';
import { formatMessage, NBSP } from '@/foundation/messages';
import { getGlobalVexorSync } from '@/foundation/page';
import { capitalize } from '@/foundation/text';
import { Button, ButtonGroup, breakLongWords, ModalFoot, Paragraph, Title } from '@/kit';
import { SecondaryButton } from '@/ui/elements';
import { useModalManager } from '@/ui/modals';
import { formatUtcOffset, selectTimezoneRegionName, selectUserTimezone } from '@/ui/state';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from './messages';
import styles from './update-timezone-suggest-popup.module.css';

/**
 * checkDeviceTimezone passes one and the same function as `onCancel` and as `onClose`; only the
 * first is listed, since the popup itself never calls the other.
 */
interface UpdateTimezoneSuggestProps {
  timezone: string;
  regionName: string;
  onConfirm: () => void;
  onCancel: () => void;
}

/**
 * Merges the props into the interface of the modals module, so they are typed beside the popup.
 * The key has to match the modal's id.
 */
declare module '@/ui/modals' {
  interface ModalPropsById {
    UPDATE_TIMEZONE_SUGGEST: UpdateTimezoneSuggestProps;
  }
}

export function UpdateTimezoneSuggestPopup({
  timezone,
  regionName,
  onConfirm,
  onCancel,
}: UpdateTimezoneSuggestProps) {
  const manager = useModalManager();
  // Runs after the popup is on the page, and again only if the offered zone or its name changes.
  // The current zone is read at that moment and is no dependency, so a change of it sends no
  // second event. Without a ready vexor the event is dropped.
  useEffect(() => {
    getGlobalVexorSync()?.send('show_update_timezone', {
      current_region_name: selectTimezoneRegionName(),
      current_timezone: selectUserTimezone(),
      new_region_name: regionName,
      new_timezone: timezone,
    });
  }, [timezone, regionName]);

  // Wraps an answer into a click handler. The answer runs before the modal closes, so one that
  // throws leaves the question open; without a manager the answer still counts, but nothing is
  // closed.
  const answerWith = (answer: () => void) => () => {
    answer();
    manager?.closeActiveModal();
  };
  return (
    <div className={styles.popup} {...getTestIdProps('update-timezone-suggest-popup')}>
      <Title level="2" Component="h2" className={styles.title}>
        {formatMessage(messages.title)}
      </Title>
      <Paragraph
        Component="p"
        className={styles.description}
        {...getTestIdProps('update-timezone-suggest-description')}
      >
        {breakLongWords(
          formatMessage(messages.description, {
            timezone: formatUtcOffset(timezone),
            regionName: capitalize(regionName),
            nbsp: NBSP,
          }),
        )}
      </Paragraph>
      <ModalFoot className={styles.actions}>
        <ButtonGroup stretched={IS_TOUCH}>
          <Button
            size="l"
            stretched={IS_TOUCH}
            onClick={answerWith(onConfirm)}
            {...getTestIdProps('update-timezone-suggest-confirm')}
          >
            {formatMessage(messages.confirm)}
          </Button>
          <SecondaryButton
            stretched={IS_TOUCH}
            onClick={answerWith(onCancel)}
            {...getTestIdProps('update-timezone-suggest-cancel')}
          >
            {formatMessage(messages.cancel)}
          </SecondaryButton>
        </ButtonGroup>
      </ModalFoot>
    </div>
  );
}
