/*
 * Draws the fields of a calendar from formState and sends each edit up through the setters in its
 * props. What it does hold is validity: the title, the description and the attendees block report
 * to it, the reports are joined into one flag, and an effect passes that flag to the parent, which
 * decides what to do with it. Section flags choose the blocks; the sharing switches also need a
 * saved calendar, and the link blocks need a link. The colour row has no flag and is drawn in any
 * case. Radars run beside the setters and do not affect the values.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { MultilineInputWithCounter } from '@/components/controls';
import { FormBody, FormScroll, FormSection, Reminders, TitledRows } from '@/components/event-form';
import { formatMessage } from '@/foundation/messages';
import { useHoldUnsaved } from '@/navigation';
import { preventDefaultHandler } from '@/ui/screen';
import { getTestIdProps } from '@/ui/test-attributes';
import type { SharedCalendar } from '../sharing-link/use-calendar-sharing-link';
import { CalendarAttendeesAccess } from './access/calendar-attendees-access';
import { CalendarColorTabs } from './calendar-color-tabs';
import styles from './calendar-form.module.css';
import {
  CALENDAR_REST_SYMBOLS_FOR_COUNTER,
  CALENDAR_TITLE_MAX_LENGTH,
  type CalendarFormControls,
} from './calendar-form-model';
import { BusyCheckbox, CalendarLinkBlock, DescriptionWithIcon } from './form-sections';
import { CALENDAR_FORM_MESSAGES as messages } from './messages';
import { SharingCheckbox, SharingWithNoAuthCheckbox } from './sharing-checkboxes';
import { CALENDAR_FORM_TEST_IDS as TEST_IDS } from './test-ids';
import type { CalendarFormRadars } from './use-calendar-form-radars';

/**
 * Leaving a flag out does not mean the same for all of them. The title's editability, reminders,
 * their editing, the busy switch and the description default to true in CalendarForm and must be
 * switched off; the sharing, attendees and link blocks stay hidden until asked for.
 */
export interface CalendarFormSections {
  titleIsEditable?: boolean;
  enableReminders?: boolean;
  enableRemindersEdit?: boolean;
  /**
   * Passed on as it is, without a default here, so the meaning of a missing value is up to
   * Reminders. The two flags for shared reminders below go the same way.
   */
  showReminderList?: boolean;
  enableShareReminders?: boolean;
  enableReceiveSharedReminders?: boolean;
  enableBusyCheckbox?: boolean;
  /**
   * Not enough by itself: without sharedCalendar the switch stays hidden, as in a form for a
   * calendar not yet created. The same holds for the next flag.
   */
  isSharingAvailable?: boolean;
  isSharingWithoutAuthAvailable?: boolean;
  enableAttendees?: boolean;
  enableDescription?: boolean;
  /**
   * Shows the block only if formState.sync also carries a URL.
   */
  enableImportLink?: boolean;
  /**
   * Needs calDavLink as well; with the flag set and no link, nothing is drawn.
   */
  enableCalDavLink?: boolean;
}

interface CalendarFormProps extends CalendarFormControls, CalendarFormSections {
  /** The saved calendar, which alone can have links. */
  sharedCalendar?: SharedCalendar;
  /**
   * Optional throughout: without it the fields work the same, and the form's own handlers skip the
   * report.
   */
  radars?: CalendarFormRadars;
  titleAutoFocus?: boolean;
  calDavLink?: string;
  /**
   * Drawn inside the form element but after the fieldset, so isSaving does not disable its
   * buttons. A footer has to take care of that itself.
   */
  footer?: ReactNode;
  /** What is changed meanwhile would be in no save. */
  isSaving: boolean;
  /**
   * Called after mounting and again whenever validity changes. Pass a stable function, such as a
   * state setter: a new one on each render would run the effect each time.
   */
  onChangeValidState?: (isValid: boolean) => void;
}

/** The body of the forms that create, import and edit a calendar. It keeps no values itself. */
export function CalendarForm({
  formState,
  sharedCalendar,
  radars,
  onChangeValidState,
  titleIsEditable = true,
  enableReminders = true,
  enableRemindersEdit = true,
  enableBusyCheckbox = true,
  enableDescription = true,
  ...props
}: CalendarFormProps) {
  // Counts as valid until the input reports otherwise, so the first call of onChangeValidState can
  // say true before any check has been reported.
  const [isTitleValid, setIsTitleValid] = useState(true);
  // Stays true when enableDescription is off, as no input is there to report. A hidden description
  // therefore cannot block the form.
  const [isDescriptionValid, setIsDescriptionValid] = useState(true);
  // Set by the attendees block alone; without that block it stays 0.
  const [refusedCount, setRefusedCount] = useState(0);
  // One ref for two places: FormScroll gets it for its scrolling element, and the attendees block
  // gets the same ref to work with that element.
  const scrollableRef = useRef<HTMLElement>(null);
  // One failing part is enough: a good title and description with a refusedCount of 2 still give
  // false.
  const isValid = isTitleValid && isDescriptionValid && refusedCount === 0;
  // Undefined for a calendar without sync, which keeps the import block hidden even when its flag
  // is on.
  const importLink = formState.sync?.URL;
  useHoldUnsaved(props.isChanged, props.isSaving);

  // The arrow returns whatever the callback returns, and React takes an effect's result for its
  // cleanup, so the callback must return nothing.
  useEffect(() => onChangeValidState?.(isValid), [isValid, onChangeValidState]);

  // Runs on a pick by the user, not when the form is filled from saved values, so the report
  // counts clicks only.
  const pickColor = (color: string) => {
    radars?.clickColor();
    props.setColor(color);
  };

  // The report is the same for on and off; the new state goes only to the setter.
  const switchBusy = (isEnabled: boolean) => {
    radars?.clickFreeBusy();
    props.setFreebusyEnabled(isEnabled);
  };

  // The default of a submit event is stopped because a native submit would reload the page. No
  // saving starts from that event here.
  return (
    <form className={styles.form} onSubmit={preventDefaultHandler} {...getTestIdProps(TEST_IDS.FORM)}>
      <fieldset disabled={props.isSaving} className={styles.fields}>
        <TitledRows>
          <div className={styles.header} {...getTestIdProps(TEST_IDS.HEADER)}>
            <MultilineInputWithCounter
              type="large"
              isScrollable
              blurOnEnter
              spellCheck={false}
              autoFocus={props.titleAutoFocus}
              isEditable={titleIsEditable}
              value={formState.title}
              placeholder={formatMessage(messages.titlePlaceholder)}
              maxInputValueLength={CALENDAR_TITLE_MAX_LENGTH}
              restSymbolsForShowCounter={CALENDAR_REST_SYMBOLS_FOR_COUNTER}
              testId={TEST_IDS.TITLE}
              onChange={props.setTitle}
              onClick={radars?.clickTitle}
              onValidStateChange={setIsTitleValid}
            />
          </div>
          <FormScroll isEnabled scrollableRef={scrollableRef}>
            <FormBody>
              <FormSection>
                <CalendarColorTabs color={formState.color} onPick={pickColor} />
              </FormSection>
              <FormSection>
                {enableReminders && (
                  <Reminders
                    reminders={formState.reminders}
                    onChange={props.setReminders}
                    radars={radars?.reminders}
                    isEditable={enableRemindersEdit}
                    showReminderList={props.showReminderList}
                    enableShareReminders={props.enableShareReminders}
                    shareReminders={formState.shareReminders}
                    setShareReminders={props.setShareReminders}
                    enableReceiveSharedReminders={props.enableReceiveSharedReminders}
                    receiveSharedReminders={formState.receiveSharedReminders}
                    setReceiveSharedReminders={props.setReceiveSharedReminders}
                    reminderTestId={TEST_IDS.REMINDERS.ITEM}
                    addButtonTestId={TEST_IDS.REMINDERS.ADD}
                  />
                )}
              </FormSection>
              <FormSection>
                {enableBusyCheckbox && (
                  <BusyCheckbox checked={formState.freebusyEnabled} onChange={switchBusy} />
                )}
                {props.isSharingAvailable && sharedCalendar && <SharingCheckbox {...sharedCalendar} />}
                {props.isSharingWithoutAuthAvailable && sharedCalendar && (
                  <SharingWithNoAuthCheckbox uid={sharedCalendar.uid} />
                )}
              </FormSection>
              <FormSection>
                {props.enableAttendees && (
                  <CalendarAttendeesAccess
                    attendees={formState.attendees}
                    scrollableRef={scrollableRef}
                    setRefusedCount={setRefusedCount}
                    onChange={props.changeAttendees}
                    radars={radars?.attendees}
                  />
                )}
              </FormSection>
              <FormSection>
                {enableDescription && (
                  <DescriptionWithIcon
                    value={formState.description}
                    onChange={props.setDescription}
                    onClick={radars?.clickDescription}
                    onValidStateChange={setIsDescriptionValid}
                  />
                )}
                {props.enableImportLink && importLink && (
                  <CalendarLinkBlock
                    title={formatMessage(messages.linkImport)}
                    description={formatMessage(messages.importDescription)}
                    link={importLink}
                    testId={TEST_IDS.LINK_IMPORT}
                  />
                )}
                {props.enableCalDavLink && props.calDavLink && (
                  <CalendarLinkBlock
                    title={formatMessage(messages.calDavLink)}
                    link={props.calDavLink}
                    disabled
                    onCopy={radars?.clickCopyCalDavLink}
                  />
                )}
              </FormSection>
            </FormBody>
          </FormScroll>
        </TitledRows>
      </fieldset>
      {props.footer}
    </form>
  );
}
