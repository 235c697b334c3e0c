/*
 * Puts the picker together from the caller's props and the state that useAttendeesSelectState
 * keeps: chips of the chosen people, a hint, the input and the suggestions. Taps and keys go to
 * the handlers of that hook, which move the display state and call the caller back; the changed
 * props then decide what is drawn. Collapsed, the picker cuts its chips to the limit; open, it
 * shows them whole and has the rest loaded. The flags are derived in order, as the chips depend on
 * whether the input shows.
 */
import { memo, useId } from 'react';
import { FormFieldError, FormFieldHint } from '@/components/controls';
import type { FormAttendee } from '@/components/form-model';
import { AttendeeRole, LoadState } from '@/config';
import { EVENT_DECLINE_NOTIFICATION_ENABLED } from '@/config/constants';
import { formatMessage, pluralize } from '@/foundation/messages';
import { useLatestCallback } from '@/foundation/state/react';
import { classNames } from '@/kit';
import { getVexor } from '@/telemetry/radar';
import { useBackToClose } from '@/ui/native';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import { AllDeclinedWarning } from './all-declined-warning';
import { AttendeesChips } from './attendees-chips';
import { AttendeesHint } from './attendees-hint';
import { AttendeesInput } from './attendees-input';
import { AttendeesOverlay, getOptionId } from './attendees-overlay';
import type { AttendeesSelectProps } from './attendees-select-props';
import styles from './picker.module.css';
import { ATTENDEES_SELECT_TEXTS } from './select-texts';
import { useAttendeesSelectState } from './use-attendees-select-state';
import { useShownAttendeeChips } from './use-shown-attendee-chips';
import { useUnfinishedAddressFlag } from './use-unfinished-address-flag';

/**
 * The type admits undefined so that an absent status can be looked up. It is not in the list, so a
 * caller who loads nothing counts as finished.
 */
const UNFINISHED_LOADS: readonly (LoadState | undefined)[] = [
  LoadState.PROCESS,
  LoadState.NEED_LOAD,
  LoadState.ERROR,
];

/** The people of an event, a task or a calendar. They, the suggestions and the typed text are the caller's. */
export const AttendeesSelectContainer = memo(function AttendeesSelectContainer(props: AttendeesSelectProps) {
  const {
    organizer,
    selected,
    allowToAdd,
    attendeesLoadingStatus: status,
    chipsShowLimit: limit = 3,
  } = props;
  const texts = ATTENDEES_SELECT_TEXTS[props.entityType];
  // Counted from the total, which includes the organizer and people not loaded yet, and not from
  // the selected ones. With a limit of 3, a total of 8 hides 5; a total of 3 gives 0, and the list
  // counts as short, so that a click opens the input at once.
  const hiddenCount = props.attendeesCount - limit;
  const picker = useAttendeesSelectState(props, hiddenCount <= 0);
  const { state, highlighted, isOverlayOpen } = picker;
  const overlayId = useId();
  const errorId = useId();
  useBackToClose(isOverlayOpen, picker.leave);

  // Here the display state alone counts. The hook's own flag for the suggestions also wants the
  // focus and the right to add.
  const isInviting = state === 'inviteFocused';
  // True for an empty list as well, since every() holds when there is nothing to check. An
  // organizer among the selected does not count as a guest.
  const isEmpty = selected.every(({ isOrganizer }) => isOrganizer);
  // There is nothing to open: nobody can be added, all who are loaded fit the limit, and no load
  // is due, running or failed. With a limit of 3, an organizer and two selected people make 3 and
  // disable it; a third selected person makes 4, and it can be opened to see them all.
  const isDisabled =
    !allowToAdd && selected.length + (organizer ? 1 : 0) <= limit && !UNFINISHED_LOADS.includes(status);
  // A text that nobody sees would still keep the form from being saved.
  const isInputShown = props.inputValue !== '' || (Boolean(allowToAdd) && (isInviting || isEmpty));
  // An undefined limit is what tells the hook that the list is expanded. It then stops cutting the
  // chips and loads the rest if that is due.
  const list = useShownAttendeeChips(props, {
    limit: state === 'initial' ? limit : undefined,
    followsEnd: isInviting || isInputShown,
  });
  // An organizer with nobody selected gets no chip until somebody is being invited, unless the
  // caller asks for it.
  const areChipsShown =
    list.chips.length > 0 && (selected.length > 0 || isInviting || props.alwaysShowOrganizer);
  const moreText =
    hiddenCount > 0 && state === 'initial'
      ? formatMessage(messages.more, {
          count: hiddenCount,
          attendees: pluralize(hiddenCount, ...texts.plurals),
        })
      : undefined;
  useUnfinishedAddressFlag(props, picker.isRefused);

  // The caller's toggle runs first, because the reported action comes from the role that it
  // returns. Without a mode the role still changes, and only the report is left out.
  const toggleRequired = useLatestCallback((attendee: FormAttendee) => {
    const action = props.onToggleAttendeeRequired?.(attendee) === AttendeeRole.REQUIRED ? 'on' : 'off';
    if (!props.mode) return;
    getVexor().send(`${props.mode}_click_role`, { dwh: { action } });
  });
  // Wrapped so that the caller gets true and not whatever the button passes on, such as its click
  // event.
  const retry = useLatestCallback(() => props.onLoadLastAttendees?.(true));
  const reportOverlay = useLatestCallback((isShown: boolean) =>
    isShown ? props.onAutocompleteOpen?.() : props.onAutocompleteClose?.(),
  );

  // The suggestions are drawn beside the group and not within it. React passes events up through
  // portals too, so inside the group a click on a row would also reach onContainerClick.
  return (
    <div ref={picker.rootRef} className={styles.root} {...getTestIdProps('attendees')}>
      {/* biome-ignore lint/a11y: a group that opens like a button, and holds buttons of its own. */}
      <div
        ref={picker.containerRef}
        role="group"
        aria-label={props.label ?? texts.title}
        // biome-ignore lint/a11y/noNoninteractiveTabindex: Tab and Enter open it.
        tabIndex={0}
        className={classNames(
          styles.container,
          isDisabled ? styles.disabled : state !== 'initial' && styles.open,
        )}
        onClick={picker.onContainerClick}
        onKeyDown={picker.onContainerKeyDown}
      >
        {areChipsShown && (
          <AttendeesChips
            {...list}
            state={isDisabled ? 'initial' : state}
            hasThinScrollbar={props.customScroll}
            hasFailed={status === LoadState.ERROR}
            userEmail={props.userEmail}
            organizerText={texts.organizer}
            tooltipStatusLabels={texts.statusLabels}
            overlayContainerRef={props.overlayContainerRef}
            showDelete={props.allowToDelete}
            showRequireButton={props.showRequireButtonInMenu && props.showRequireButtonInChip}
            showOptionalBadge={props.showOptionalBadgeInChip}
            showVisibilityButton={props.showVisibilityButton}
            showFreeBusyVisibleState={props.showFreeBusyVisibleState}
            onDelete={picker.onDelete}
            toggleRequired={toggleRequired}
            onFreeBusyVisibleClick={props.onFreeBusyVisibleClick}
            onRetry={retry}
          />
        )}
        {!isInviting && !isEmpty && (moreText || props.isEditable) && (
          <AttendeesHint moreText={moreText} canInvite={props.isEditable} moveTo={picker.moveTo} />
        )}
        {isInputShown && (
          <AttendeesInput
            ref={picker.inputRef}
            role="combobox"
            aria-label={texts.placeholder}
            aria-autocomplete="list"
            aria-expanded={isOverlayOpen}
            aria-controls={isOverlayOpen ? overlayId : undefined}
            aria-activedescendant={highlighted === null ? undefined : getOptionId(overlayId, highlighted)}
            placeholder={texts.placeholder}
            aria-invalid={picker.isRefused}
            aria-describedby={picker.isRefused ? errorId : undefined}
            value={props.inputValue}
            {...picker.inputHandlers}
          />
        )}
      </div>
      {picker.isRefused && (
        <FormFieldError id={errorId} containerClassName={styles.warning}>
          {formatMessage(props.inputValue.includes('@') ? messages.badAddress : messages.noAddress)}
        </FormFieldError>
      )}
      {props.hasSearchFailed && props.inputValue !== '' && !picker.isRefused && (
        <div role="status" className={styles.warning}>
          <FormFieldHint>{formatMessage(messages.contactsNotLoaded)}</FormFieldHint>
        </div>
      )}
      {isOverlayOpen && (
        <AttendeesOverlay
          id={overlayId}
          options={props.options}
          highlighted={highlighted}
          anchorRef={picker.rootRef}
          overlayRef={picker.overlayRef}
          usePortal={props.entityType === 'task'}
          onSelect={picker.onOptionClick}
          onShownChange={reportOverlay}
        />
      )}
      {EVENT_DECLINE_NOTIFICATION_ENABLED && (
        <AllDeclinedWarning organizer={organizer} selected={selected} userEmail={props.userEmail} />
      )}
    </div>
  );
});
