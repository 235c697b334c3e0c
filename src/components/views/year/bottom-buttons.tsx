/*
 * Provides the two buttons at the bottom of the year page, one that starts the vacation
 * calculation and one that returns to the current year, and the hook that opens the choice of
 * vacation dates. Both buttons take a ref from the page, which hides them through it.
 */
import { format } from 'date-fns';
import type { Ref } from 'react';
import { useNavigate } from 'react-router';
import { resetVacationToYear, useYearSelector } from '@/components/vacation';
import {
  IS_TABLET_YEAR_VIEW,
  OPEN_IN_NEW_WEBVIEW_ENABLED,
  SELECT_VACATION_DATE_PAGE_ENABLED,
} from '@/config/constants';
import { readDay, toClockDate } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { capitalize } from '@/foundation/text';
import { locationService, routes } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { getVexor } from '@/telemetry/radar';
import { ScrollButton } from '@/ui/screen';
import { useToday } from '@/ui/view-state';
import { messages } from './messages';

interface BottomButtonProps {
  ref: Ref<HTMLElement>;
}

export function useOpenVacationDates(): (inPopup: boolean, specProject?: string) => void {
  const navigate = useNavigate();
  return (inPopup, specProject) => {
    // With the page switched off the returned function does nothing, so callers need no check of
    // their own.
    if (!SELECT_VACATION_DATE_PAGE_ENABLED) return;
    const location = routes.selectVacationDate.getLocation({ specProject });
    // A popup needs both the caller's wish and the constant; otherwise the router opens the same
    // location in place. The popup is another web view, so its address needs the origin in front.
    if (inPopup && OPEN_IN_NEW_WEBVIEW_ENABLED)
      MailCoreBridge.get().openPopup(locationService.origin + location);
    else void navigate(location);
  };
}

export function CalculateVacationButton({ ref }: BottomButtonProps) {
  const openVacationDates = useOpenVacationDates();
  const today = useToday();
  return (
    <ScrollButton
      ref={ref}
      before={<span aria-hidden>🏝</span>}
      title={formatMessage(messages.calculateVacation)}
      onHandleClick={() => {
        getVexor().send('click_calculate_pay');
        // The reset comes first, so that the dates do not open on an earlier calculation.
        resetVacationToYear(today);
        // Tablets pass false and stay in this web view.
        openVacationDates(!IS_TABLET_YEAR_VIEW);
      }}
    />
  );
}

export function CurrentYearButton({ ref }: BottomButtonProps) {
  const { handleYearSelect } = useYearSelector();
  const today = useToday();
  // LLLL is the month's standalone form, which some languages write in lower case, hence the
  // capital.
  return (
    <ScrollButton
      ref={ref}
      title={capitalize(format(toClockDate(today), 'LLLL yyyy'))}
      onHandleClick={() => {
        getVexor().send('click_current_year_btn');
        handleYearSelect(readDay(today).year);
      }}
    />
  );
}
