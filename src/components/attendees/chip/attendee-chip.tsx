/*
 * Draws one attendee as a chip: the user part first, then a row of small controls. Which controls
 * appear is decided once, in `shown`, and the same object both gates the markup and supplies the
 * number for a CSS variable. The chip keeps no state of its own. A click hands the attendee, or
 * just the email, to a callback from the props, and the new look comes back with the next props.
 */
import { memo, type Ref } from 'react';
import { ExtendedIconButton, type ExtendedIconButtonProps } from '@/components/controls';
import type { FormAttendee } from '@/components/form-model';
import { AttendeeRole } from '@/config';
import { CAN_ORGANIZER_HIDE_HIMSELF_IN_FREEBUSY } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { toShownLine } from '@/foundation/text';
import { classNames, type StyleWithVariables } from '@/kit';
import { Icon16Cancel, Icon24Eye, Icon24EyeOff, Icon24UserOptional, Icon24UserRequired } from '@/kit/icons';
import { preventDefaultHandler, stopPropagationHandler } from '@/ui/screen';
import { getTestDataProps, getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import { AttendeeChipUser, type AttendeeChipUserProps } from './attendee-chip-user';
import styles from './chip.module.css';

/**
 * The show flags are requests: for an organizer the delete button stays away even with
 * `showDelete`, and the visibility button depends on a config constant as well. The callbacks are
 * optional, so a control can be shown without one, and its click then does nothing.
 */
export interface AttendeeChipProps extends AttendeeChipUserProps {
  ref?: Ref<HTMLDivElement>;
  /** "dark" stands out on the page, "light" on a tinted panel. */
  mode: 'light' | 'dark';
  showDelete?: boolean;
  onDelete?: (attendee: FormAttendee) => void;
  showRequireButton?: boolean;
  toggleRequired?: (attendee: FormAttendee) => void;
  showOptionalBadge?: boolean;
  showVisibilityButton?: boolean;
  onFreeBusyVisibleClick?: (email: string) => void;
  showFreeBusyVisibleState?: boolean;
  /** The keyboard stops at the controls. */
  isFocusable?: boolean;
  isLastAttendee?: boolean;
  testId?: string;
  deleteIconTestId?: string;
  className?: string;
}

/**
 * A status without an entry, such as "accepted", yields undefined and adds no class. "tentative"
 * and "needs-action" share one look.
 */
const STATUS_CLASSES: Partial<Record<string, string>> = {
  busy: styles.busy,
  declined: styles.declined,
  tentative: styles.undecided,
  'needs-action': styles.undecided,
};

/**
 * The caller's props are spread last, so they win over the defaults given here.
 */
const AttendeeChipIconButton = memo(function AttendeeChipIconButton(props: ExtendedIconButtonProps) {
  return <ExtendedIconButton appearance="neutral" mode="link" popoverPlacement="top" isSmall {...props} />;
});

/**
 * The ref is taken out first, because the remaining props are spread onto the user part and the
 * ref belongs to the outer element.
 */
export const AttendeeChip = memo(function AttendeeChip({ ref, ...props }: AttendeeChipProps) {
  const { attendee } = props;
  const { email, isOrganizer, isFreeBusyVisible, status = '' } = attendee;
  const isRequired = attendee.role === AttendeeRole.REQUIRED;
  // The badge and the role button exclude each other, so at most three controls show at a time.
  // For an optional guest with `showOptionalBadge`, `showVisibilityButton` and `showDelete` set,
  // badge, visibility and delete are on, and the count below is 3. Adding `showRequireButton`
  // swaps the badge for the button, and the count stays 3.
  const shown = {
    badge: !isRequired && props.showOptionalBadge && !props.showRequireButton,
    role: props.showRequireButton,
    visibility: props.showVisibilityButton && (!isOrganizer || CAN_ORGANIZER_HIDE_HIMSELF_IN_FREEBUSY),
    delete: props.showDelete && !isOrganizer,
  };
  const style: StyleWithVariables = {
    '--active-controls-count': Object.values(shown).filter(Boolean).length,
  };
  // With -1 a button can still be clicked but is skipped by the Tab key.
  const control = { tabIndex: props.isFocusable ? 0 : -1, popoverPortal: props.overlayContainerRef };
  const RoleIcon = isRequired ? Icon24UserRequired : Icon24UserOptional;
  // Shared by the badge and the role button. The icon shows the present role, while the button's
  // popover names the change that a click asks for.
  const roleIcon = (
    <RoleIcon
      {...getTestIdProps('attendee-chip-required')}
      {...getTestDataProps({ 'attendee-chip-required': isRequired })}
    />
  );
  const EyeIcon = isFreeBusyVisible ? Icon24Eye : Icon24EyeOff;

  return (
    // biome-ignore lint/a11y: the tap does nothing; it is only kept from the list around the chip.
    <div
      ref={ref}
      tabIndex={-1}
      style={style}
      className={classNames(
        styles.chip,
        props.mode === 'dark' && styles.dark,
        STATUS_CLASSES[status],
        props.showFreeBusyVisibleState && !isFreeBusyVisible && styles.veiled,
        props.className,
      )}
      data-attendee-status={status}
      data-test-last-attendee={Boolean(props.isLastAttendee)}
      onClick={stopPropagationHandler}
      // An address that is being typed would become a chip on the press, and move the button from under the finger.
      onMouseDown={preventDefaultHandler}
      {...getTestIdProps(props.testId)}
    >
      <AttendeeChipUser {...props} />
      {shown.badge && (
        <AttendeeChipIconButton
          iconOnly
          icon={roleIcon}
          popoverPortal={props.overlayContainerRef}
          popoverContent={formatMessage(messages.optional)}
        />
      )}
      {shown.role && (
        <AttendeeChipIconButton
          {...control}
          icon={roleIcon}
          popoverContent={formatMessage(isRequired ? messages.makeOptional : messages.makeRequired)}
          onClick={() => props.toggleRequired?.(attendee)}
        />
      )}
      {shown.visibility && (
        <AttendeeChipIconButton
          {...control}
          icon={
            <EyeIcon
              {...getTestIdProps('attendees-visible-button')}
              {...getTestDataProps({ 'data-attendee-free-busy-visible': isFreeBusyVisible })}
            />
          }
          popoverContent={formatMessage(isFreeBusyVisible ? messages.hideFreeBusy : messages.showFreeBusy)}
          onClick={() => props.onFreeBusyVisibleClick?.(email)}
        />
      )}
      {shown.delete && (
        // A bare button: a fling through a long list makes hundreds of them.
        <button
          type="button"
          className={styles.remove}
          tabIndex={control.tabIndex}
          aria-label={formatMessage(messages.remove, { name: toShownLine(attendee.name || email) })}
          onClick={() => props.onDelete?.(attendee)}
        >
          <Icon16Cancel {...getTestIdProps(props.deleteIconTestId)} />
        </button>
      )}
    </div>
  );
});
