import { useLatestCallback } from '@/foundation/state/react';
import { setAgendaSelectedEvent } from '@/ui/state';
import { clearUsedFieldGroups } from '../field-groups';
import { GridClickPermission } from './form-flags';
import { useFreeBusyContext, useGridFormContext } from './grid-form-context';

/** Drops the form unsaved. When a tap on the grid waits for the form, that tap is let through instead. */
export function useResetAfterGridClick(): () => void {
  const { clickOnGrid, setClickOnGrid, resetGridFormState, reset, resetFormState } = useGridFormContext();
  const freeBusy = useFreeBusyContext();

  return useLatestCallback(() => {
    if (clickOnGrid.on && clickOnGrid.payload) {
      setClickOnGrid({ ...clickOnGrid, allowStatus: GridClickPermission.ALLOW });
      return;
    }
    void setAgendaSelectedEvent(null);
    setClickOnGrid({ on: false });
    freeBusy.clear();
    resetGridFormState();
    reset();
    resetFormState();
    clearUsedFieldGroups();
  });
}
