/*
 * Shows the calendars as tiles, keeps the pending ticks and runs the two ways out, save and skip.
 * The lists come in as props; the toggle hook turns taps into calendars to add and to remove, and
 * the finish hook sends them. The caller draws the footer from the state passed to renderFooter,
 * so the page and the dialog can differ in their buttons while sharing the rest.
 */
import type { ReactNode } from 'react';
import { FormCross } from '@/components/controls';
import { TUTORIAL_TEST_IDS } from '@/components/form-model';
import { formatMessage } from '@/foundation/messages';
import { useSingleRun } from '@/foundation/state/react';
import { classNames, Spinner } from '@/kit';
import { useHoldUnsaved } from '@/navigation';
import { AppTitle, EmptyStateStub } from '@/ui/elements';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from './messages';
import styles from './tutorial.module.css';
import { TutorialCalendar } from './tutorial-calendar';
import { useFinishTutorial, useSkipTutorial } from './use-leave-tutorial';
import { usePublicCalendarToggles } from './use-public-calendar-toggles';
import type { PublicCalendarsSelection } from './use-public-calendars-selection';

export interface TutorialFooterProps {
  /**
   * The dialog and the page get different classes; the footer has to put them on its root.
   */
  classes: string | undefined;
  /** The ticks differ from what the user has. */
  isSaveButton: boolean;
  /** There is something to choose from. */
  isSaveable: boolean;
  /**
   * A save or a skip is under way.
   */
  isBusy: boolean;
  onClickSave: () => void;
  onClickHide: () => void;
}

interface TutorialProps extends PublicCalendarsSelection {
  text: string;
  /** It stands in a dialog. */
  isPromo?: boolean;
  /**
   * Takes effect only together with isPromo; otherwise no cross is drawn.
   */
  onCrossClick?: () => void;
  /** After a save, in place of going to the first screen. */
  onSaveClick?: () => void;
  /**
   * Called on every render with the current state, so a footer need not keep a copy.
   */
  renderFooter: (props: TutorialFooterProps) => ReactNode;
}

/** Public calendars as tiles to choose from. */
export function Tutorial({
  publicCalendars: offered,
  selectedCalendars,
  loading,
  refetch,
  text,
  isPromo = false,
  onCrossClick,
  onSaveClick,
  renderFooter,
}: TutorialProps) {
  const toggles = usePublicCalendarToggles(selectedCalendars);
  // With no onSaveClick this falls back to navigating to the first screen.
  const finish = useFinishTutorial(onSaveClick);
  const skip = useSkipTutorial();
  // Save and skip share one runner, so the tiles are disabled during either of them.
  const [isBusy, run] = useSingleRun();
  // Pending ticks are reported as unsaved, together with whether a request is running.
  useHoldUnsaved(toggles.hasChanges, isBusy);

  return (
    <div
      className={classNames(styles.tutorial, isPromo && styles.promo)}
      {...getTestIdProps(TUTORIAL_TEST_IDS.tutorial)}
    >
      {isPromo && onCrossClick && <FormCross onClick={onCrossClick} />}
      <div className={styles.scroller}>
        <AppTitle primary level={isPromo ? '2' : '3'} Component="h2" className={styles.heading}>
          {text}
        </AppTitle>
        {loading && <Spinner size="large" className={styles.spinner} />}
        {!loading && offered.length === 0 && (
          <EmptyStateStub
            className={styles.failure}
            title={formatMessage(messages.empty)}
            buttonText={formatMessage(messages.retry)}
            onButtonClick={refetch}
          />
        )}
        {/* A tile tapped during a save would be neither in it nor left to be saved. */}
        <fieldset disabled={isBusy} className={styles.tiles}>
          {offered.map((calendar) => (
            <TutorialCalendar
              key={calendar.uid}
              {...calendar}
              isPromo={isPromo}
              isSelect={toggles.tickedUids.includes(calendar.uid)}
              selectCalendar={toggles.selectPublicCalendar}
              unselectCalendar={toggles.unselectPublicCalendar}
            />
          ))}
        </fieldset>
      </div>
      {renderFooter({
        classes: isPromo ? styles.popupButtons : styles.touchButtons,
        isSaveButton: toggles.hasChanges,
        isSaveable: offered.length > 0,
        isBusy,
        // The order of the arguments matters: finish takes the calendars to add first and those to
        // remove second. Both are lists of uids, so the types would not catch a swap.
        onClickSave: () =>
          void run(() => finish(toggles.needSubscriptionCalendars, toggles.needUnsubscriptionCalendars)),
        // The ticks are not passed on: a skip completes the tutorial without them.
        onClickHide: () => void run(skip),
      })}
    </div>
  );
}
