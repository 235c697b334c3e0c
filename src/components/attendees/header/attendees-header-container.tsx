import { memo, useState } from 'react';
import type { EventURI } from '@/client/graphql/documents';
import { CopyButton, ExtendedIconButton } from '@/components/controls';
import type { EventFormMode } from '@/components/form-model';
import { CHANGE_EVENT_OWNER_FROM_ATTENDEES_RIGHTS_MENU_ENABLED } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { ButtonGroup, Popover, type PopoverProps } from '@/kit';
import { Icon24Copy, Icon24Mail, Icon24Settings } from '@/kit/icons';
import { getVexor } from '@/telemetry/radar';
import { useBackToClose } from '@/ui/native';
import { getTestIdProps } from '@/ui/test-attributes';
import { AttendeesExport, AttendeessRightsMenu, type RightsItem } from './attendees-menus';
import styles from './header.module.css';
import { messages } from './messages';
import { useChangeOrganizerClick } from './use-change-organizer-click';

const BUTTON_WIDTH_PX = 44;
const MENU_OFFSET_PX = 4;

interface AttendeesHeaderProps {
  mode: EventFormMode;
  attendeesCanInvite?: boolean;
  showAttendeesCanInviteSwitch?: boolean;
  showCopyAttendeesToClipboard?: boolean;
  showCopyAttendeesToCSV?: boolean;
  showSendMailToAll?: boolean;
  eventUriObject: EventURI;
  onAttendeesCanInviteChange: (canInvite: boolean) => void;
  onCopyAttendeesToClipboard: () => unknown;
  onCopyAttendeesToCSV: () => unknown;
  onSendMailToAll: () => void;
}

interface HeaderMenuProps extends PopoverProps {
  isNew: boolean;
  /** Every menu lines up with the end of the group. */
  buttonsAfter: number;
}

function HeaderMenu({ isNew, buttonsAfter, ...rest }: HeaderMenuProps) {
  const [isOpen, setIsOpen] = useState(false);
  const show = (isShown: boolean) => {
    getVexor().send(isNew ? 'create_click_access_settings' : 'edit_click_access_settings', {
      dwh: { flag_open: Number(isShown) },
    });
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

export const AttendeesHeaderContainer = memo(function AttendeesHeaderContainer(props: AttendeesHeaderProps) {
  const { mode, attendeesCanInvite = true, showAttendeesCanInviteSwitch, showCopyAttendeesToCSV } = props;
  const changeOrganizer = useChangeOrganizerClick(props.eventUriObject);
  const isNew = mode === 'create';

  const rightsItems: RightsItem[] = [
    {
      text: formatMessage(messages.inviteOthers),
      testId: 'attendees-rights-invite-others',
      checked: attendeesCanInvite,
      onChange: (isChecked) => {
        props.onAttendeesCanInviteChange(isChecked);
        getVexor().send(isNew ? 'create_click_switch_invite_others' : 'edit_click_switch_invite_others', {
          dwh: { flag_switch: Number(isChecked) },
        });
      },
    },
  ];
  if (CHANGE_EVENT_OWNER_FROM_ATTENDEES_RIGHTS_MENU_ENABLED && !isNew) {
    rightsItems.unshift({
      text: formatMessage(messages.changeOrganizer),
      closesMenu: true,
      onClick: changeOrganizer,
    });
  }

  const [copyLabel, rightsLabel] = [formatMessage(messages.copyList), formatMessage(messages.rights)];
  return (
    <ButtonGroup mode="horizontal" gap="none" className={styles.buttons}>
      {props.showSendMailToAll && (
        <ExtendedIconButton
          mode="tertiary"
          icon={<Icon24Mail />}
          aria-label={formatMessage(messages.sendToAll)}
          dataTestId="send-to-all-button"
          onClick={props.onSendMailToAll}
        />
      )}
      {props.showCopyAttendeesToClipboard && showCopyAttendeesToCSV && (
        <HeaderMenu
          isNew={isNew}
          aria-label={copyLabel}
          buttonsAfter={showAttendeesCanInviteSwitch ? 1 : 0}
          {...getTestIdProps('copy-attendees-dropdown')}
          content={
            <AttendeesExport
              onCopyClick={props.onCopyAttendeesToClipboard}
              onCopyToCsvClick={props.onCopyAttendeesToCSV}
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
      {props.showCopyAttendeesToClipboard && !showCopyAttendeesToCSV && (
        <CopyButton
          isCustomCopyLogic
          tabIndex={0}
          aria-label={copyLabel}
          buttonTestId="copy-to-all-attendees-button"
          popoverTestId="copy-to-all-attendees-tooltip"
          onClick={props.onCopyAttendeesToClipboard}
        />
      )}
      {showAttendeesCanInviteSwitch && (
        <HeaderMenu
          isNew={isNew}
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
});
