/*
 * Draws the "more" menu of the edit form, with deletion as its single item. Whether the menu is
 * shown is local state, which both the menu and the sidebar can change. The deletion itself is
 * left to the caller.
 */
import { useState } from 'react';
import { MenuItem, MoreMenu } from '@/components/controls';
import { formatMessage } from '@/foundation/messages';
import { Icon24Delete } from '@/kit/icons';
import { useIsSidebarOpen } from '@/ui/state';
import { CALENDAR_FORM_TEST_IDS } from '../form/test-ids';
import { messages } from './messages';

interface EditCalendarMoreParamsProps {
  onDelete: () => void;
  isDisabled: boolean;
}

export function EditCalendarMoreParams({ onDelete, isDisabled }: EditCalendarMoreParamsProps) {
  const [isShown, setIsShown] = useState(false);
  const isSidebarOpen = useIsSidebarOpen();
  // Setting state while rendering makes React render again at once, before the menu is painted
  // over the sidebar. The isShown check ends the loop.
  if (isShown && isSidebarOpen) setIsShown(false);

  const chooseDelete = () => {
    // Closed first, so the menu is not left open behind whatever onDelete brings up.
    setIsShown(false);
    onDelete();
  };

  return (
    <MoreMenu isShown={isShown} onShownChange={setIsShown} testId={CALENDAR_FORM_TEST_IDS.MORE_PARAMS_BUTTON}>
      <MenuItem
        destroys
        icon={<Icon24Delete />}
        disabled={isDisabled}
        onClick={chooseDelete}
        testId={CALENDAR_FORM_TEST_IDS.DELETE_BUTTON}
      >
        {formatMessage(messages.delete)}
      </MenuItem>
    </MoreMenu>
  );
}
