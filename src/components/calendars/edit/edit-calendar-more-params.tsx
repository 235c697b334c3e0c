import { useState } from 'react';
import { FooterMenu, MenuItem } from '@/components/controls';
import { formatMessage } from '@/foundation/messages';
import { Button, Popover } from '@/kit';
import { Icon24Delete, Icon24More } from '@/kit/icons';
import { useBackToClose } from '@/ui/native';
import { useIsSidebarOpen } from '@/ui/state';
import { getTestIdProps } from '@/ui/test-attributes';
import { CALENDAR_FORM_TEST_IDS } from '../form/test-ids';
import styles from './edit.module.css';
import { messages } from './messages';

export function EditCalendarMoreParams({
  onDelete,
  isDisabled,
}: {
  onDelete: () => void;
  isDisabled: boolean;
}) {
  const [isOpen, setIsOpen] = useState(false);
  const isSidebarOpen = useIsSidebarOpen();
  if (isOpen && isSidebarOpen) setIsOpen(false);
  useBackToClose(isOpen, () => setIsOpen(false));

  const chooseDelete = () => {
    setIsOpen(false);
    onDelete();
  };

  const menu = (
    <FooterMenu className={styles.menu}>
      <MenuItem
        icon={<Icon24Delete className={styles.destroys} />}
        disabled={isDisabled}
        onClick={chooseDelete}
        testId={CALENDAR_FORM_TEST_IDS.DELETE_BUTTON}
      >
        <span className={styles.destroys}>{formatMessage(messages.delete)}</span>
      </MenuItem>
    </FooterMenu>
  );

  return (
    <div {...getTestIdProps(CALENDAR_FORM_TEST_IDS.MORE_PARAMS_BUTTON)}>
      <Popover
        role="dialog"
        aria-label={formatMessage(messages.moreActions)}
        placement="top-end"
        usePortal={false}
        shown={isOpen}
        onShownChange={setIsOpen}
        content={menu}
      >
        <Button
          size="l"
          mode="secondary"
          appearance="neutral"
          aria-label={formatMessage(messages.moreActions)}
          before={<Icon24More />}
        />
      </Popover>
    </div>
  );
}
