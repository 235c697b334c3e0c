/*
 * Renders the group of header buttons that write to, copy, export or set the rights of all
 * attendees. The form state passed in feeds the export and letter hooks, while the saved state
 * from useEventFormState identifies the event when its organizer is changed. The rights flags
 * decide which buttons appear, and the two popover menus share one wrapper that holds their open
 * state and reports it to telemetry.
 */
import { useState } from 'react';
import { CopyButton, ExtendedIconButton } from '@/components/controls';
import type { EventFormMode, EventFormState, SetEventFormState } from '@/components/form-model';
import { useEventFormRadars, useEventFormState } from '@/components/form-services';
import { CHANGE_EVENT_OWNER_FROM_ATTENDEES_RIGHTS_MENU_ENABLED } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { ButtonGroup, Popover, type PopoverProps } from '@/kit';
import { Icon24Copy, Icon24Mail, Icon24Settings } from '@/kit/icons';
import { getVexor } from '@/telemetry/radar';
import { useBackToClose } from '@/ui/native';
import { getTestIdProps } from '@/ui/test-attributes';
import type { getFieldRights } from '../field/get-field-rights';
import type { AttendeesEntityType } from '../picker/attendees-select-props';
import { AttendeesExport, AttendeessRightsMenu, type RightsItem } from './attendees-menus';
import styles from './header.module.css';
import { messages } from './messages';
import { useAttendeesExport } from './use-attendees-export';
import { useChangeOrganizerClick } from './use-change-organizer-click';
import { useSendToAllAttendees } from './use-send-to-all-attendees';

/**
 * HeaderMenu multiplies this by the number of buttons to the right of its own, so it has to match
 * the rendered button width or the menus stop lining up.
 */
const BUTTON_WIDTH_PX = 44;
const MENU_OFFSET_PX = 4;

interface AttendeesHeaderProps {
  form: EventFormState;
  setForm: SetEventFormState;
  mode: EventFormMode;
  entityType: AttendeesEntityType;
  organizer: { email: string } | null;
  rights: ReturnType<typeof getFieldRights>['header'];
}

interface HeaderMenuProps extends PopoverProps {
  mode: EventFormMode;
  /** Every menu lines up with the end of the group. */
  buttonsAfter: number;
}

/**
 * The sideways shift is 4 px plus 44 px for each button that follows: 4 for the last button, 48
 * for the one before it. The content and the trigger button arrive through rest, which is spread
 * last and so can also override the defaults set here.
 */
function HeaderMenu({ mode, buttonsAfter, ...rest }: HeaderMenuProps) {
  const [isOpen, setIsOpen] = useState(false);
  // The popover itself and the back gesture both go through this function, so telemetry gets an
  // opening or closing, as 1 or 0, whichever way it happened.
  const show = (isShown: boolean) => {
    getVexor().send(`${mode}_click_access_settings`, { dwh: { flag_open: Number(isShown) } });
    setIsOpen(isShown);
  };
  useBackToClose(isOpen, () => show(false));
  return (
    <Popover
      role="dialog"
      placement="bottom-end"
      offsetByMainAxis={MENU_OFFSET_PX}
      offsetByCrossAxis={MENU_OFFSET_PX + BUTTON_WIDTH_PX * buttonsAfter}
      usePortal={false}
      shown={isOpen}
      onShownChange={show}
      {...rest}
    />
  );
}

/** The buttons beside the title, for all the people at once. */
export function AttendeesHeaderContainer({
  form,
  setForm,
  mode,
  entityType,
  organizer,
  rights,
}: AttendeesHeaderProps) {
  const { attendeesLoadingStatus, initialFormState } = useEventFormState();
  const { attendeesRadars } = useEventFormRadars(mode);
  // Gets the current form rather than the saved one, so that a copied or exported list includes
  // edits that are not saved yet.
  const exports = useAttendeesExport({ currentFormState: form, mode, entityType });
  // The form is spread first on purpose: the organizer and mode given after it win over fields of
  // the same name in the form. The organizer may be null here, and then the letter goes to the
  // attendees alone.
  const letter = useSendToAllAttendees({
    ...form,
    organizer,
    subject: form.title,
    attendeesLoadingStatus,
    mode,
  });
  // As the server knows the event: another calendar may have been chosen and not saved yet.
  const { uid, calendar } = initialFormState;
  const changeOrganizer = useChangeOrganizerClick({ uid, calendar: calendar.uid });

  // Rebuilt on every render, so the switch shows the current form value. It has no closesMenu, so
  // the menu stays open after it is flipped.
  const rightsItems: RightsItem[] = [
    {
      text: formatMessage(messages.inviteOthers),
      testId: 'attendees-rights-invite-others',
      checked: form.attendeesCanInvite,
      onChange: (isChecked) => {
        // The updater form keeps other changes to the form that are queued in the same moment.
        setForm((state) => ({ ...state, attendeesCanInvite: isChecked }));
        getVexor().send(`${mode}_click_switch_invite_others`, { dwh: { flag_switch: Number(isChecked) } });
      },
    },
  ];
  // Changing the organizer needs an event that already exists, so the item is left out in any mode
  // but edit. It goes above the switch and closes the menu when clicked.
  if (CHANGE_EVENT_OWNER_FROM_ATTENDEES_RIGHTS_MENU_ENABLED && mode === 'edit') {
    rightsItems.unshift({
      text: formatMessage(messages.changeOrganizer),
      closesMenu: true,
      onClick: changeOrganizer,
    });
  }

  const [copyLabel, rightsLabel] = [formatMessage(messages.copyList), formatMessage(messages.rights)];
  // Copying takes one of two shapes. With both the clipboard and the CSV right there is a menu
  // offering the two; with the clipboard right alone there is a plain copy button. The CSV right
  // without the clipboard right shows neither. The copy menu counts one button after it exactly
  // when the rights button is rendered, so the two conditions have to change together.
  return (
    <ButtonGroup mode="horizontal" gap="none" className={styles.buttons}>
      {letter.isSendAllButtonEnabled && (
        <ExtendedIconButton
          mode="tertiary"
          icon={<Icon24Mail />}
          aria-label={formatMessage(messages.sendToAll)}
          dataTestId="send-to-all-button"
          onClick={() => {
            letter.onSendAll();
            attendeesRadars.clickSendToAll();
          }}
        />
      )}
      {rights.showCopyAttendeesToClipboard && rights.showCopyAttendeesToCSV && (
        <HeaderMenu
          mode={mode}
          aria-label={copyLabel}
          buttonsAfter={rights.showAttendeesCanInviteSwitch ? 1 : 0}
          {...getTestIdProps('copy-attendees-dropdown')}
          content={
            <AttendeesExport
              onCopyClick={() => void exports.handleCopyAttendeesEmail()}
              onCopyToCsvClick={() => void exports.handleCopyAttendeesCSV()}
            />
          }
        >
          <ExtendedIconButton
            mode="tertiary"
            icon={<Icon24Copy />}
            aria-label={copyLabel}
            dataTestId="copy-attendees-dropdown-button"
          />
        </HeaderMenu>
      )}
      {rights.showCopyAttendeesToClipboard && !rights.showCopyAttendeesToCSV && (
        <CopyButton
          isCustomCopyLogic
          tabIndex={0}
          aria-label={copyLabel}
          buttonTestId="copy-to-all-attendees-button"
          popoverTestId="copy-to-all-attendees-tooltip"
          onClick={() => void exports.handleCopyAttendeesEmail()}
        />
      )}
      {rights.showAttendeesCanInviteSwitch && (
        <HeaderMenu
          mode={mode}
          aria-label={rightsLabel}
          buttonsAfter={0}
          content={({ onClose }) => <AttendeessRightsMenu items={rightsItems} onClose={onClose} />}
        >
          <ExtendedIconButton
            mode="tertiary"
            icon={<Icon24Settings />}
            aria-label={rightsLabel}
            dataTestId="attendees-rights-button"
            popoverTestId="attendees-rights-tooltip"
          />
        </HeaderMenu>
      )}
    </ButtonGroup>
  );
}
