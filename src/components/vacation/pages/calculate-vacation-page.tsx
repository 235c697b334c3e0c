/*
 * Shows the result of the calculation for the dates in the store and puts those dates into the
 * native toolbar title. The page itself computes only the title and the calendar; the content
 * component gets the calendar and the rest is up to it.
 */
import { useEffect, useMemo } from 'react';
import { useNavigate } from 'react-router';
import { NativeRouteName } from '@/config';
import { readDay } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { routes } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { TitledNativeRoute, useBackPress, useNativeToolbarLayout } from '@/ui/native';
import { isFirstHistoryEntryStandAlone } from '@/ui/screen';
import { CalculationContent } from '../calculation/calculation-content';
import { messages } from '../messages';
import { vacationDatesSelector } from '../state/vacation-store';
import { useYearMonths } from '../year-model/use-year-months';
import { formatDateRange } from './format-date-range';

export default function CalculateVacationPage() {
  const { vacationStart, vacationEnd } = useGlobalStateSelector(vacationDatesSelector);
  // Pay looks months up by number alone, so the calendar has to be that of the year in which the
  // vacation starts.
  const yearInfo = useYearMonths(readDay(vacationStart).year);
  const navigate = useNavigate();

  const title = formatMessage(messages.calculationTitle, {
    dates: formatDateRange(vacationStart, vacationEnd),
  });
  // The route object changes only with the title, so other renders hand the toolbar hook the same
  // one.
  const route = useMemo(
    () =>
      new TitledNativeRoute('calculate_vacation', { routeName: NativeRouteName.CALCULATE_VACATION, title }),
    [title],
  );
  useNativeToolbarLayout(route);
  useBackPress(false, () => {
    // With no earlier entry to return to, going back leads to the date selection.
    if (isFirstHistoryEntryStandAlone(true)) void navigate(routes.selectVacationDate.getLocation({}));
    else void navigate(-1);
  });
  useEffect(() => void getVexor().send('calculate_vacation_page_loaded'), []);

  return <CalculationContent yearInfo={yearInfo} />;
}
