/*
 * Lets the user pick the vacation days on a year grid and then moves on to the salary page.
 * Mounting sets the open flag in the store, and the page draws nothing until that flag reaches it.
 * The chosen range lives in the store, so the next page reads it there and not from the address
 * built here.
 */
import { useEffect, useLayoutEffect } from 'react';
import { useNavigate } from 'react-router';
import { getAppSource, NativeRouteName } from '@/config';
import { IS_TABLET_YEAR_VIEW } from '@/config/constants';
import { SpecProjectKind, useSpecProject } from '@/engagement/special-projects';
import { readDay } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { Button, Headline } from '@/kit';
import { routes } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { TitledNativeRoute, useBackPress, useNativeToolbarLayout } from '@/ui/native';
import { useAppearance } from '@/ui/theme';
import { useToday } from '@/ui/view-state';
import { messages } from '../messages';
import {
  setVacationCalculationIsOpen,
  vacationDatesSelector,
  vacationOpenSelector,
} from '../state/vacation-store';
import { GridYear } from '../year-grid/grid-year';
import { Weekdays } from '../year-grid/weekdays';
import styles from './select-vacation-date-page.module.css';

/**
 * The title depends on no data, so one route object serves every render.
 */
const toolbarRoute = new TitledNativeRoute('select_vacation_date', {
  routeName: NativeRouteName.SELECT_VACATION_DATE,
  title: formatMessage(messages.selectDateTitle),
});

export default function SelectVacationDatePage() {
  const isOpen = useGlobalStateSelector(vacationOpenSelector);
  const { vacationStart } = useGlobalStateSelector(vacationDatesSelector);
  const today = useToday();
  const navigate = useNavigate();
  const theme = useAppearance();
  const { specProject } = useSpecProject(SpecProjectKind.ZIRE);

  useNativeToolbarLayout(toolbarRoute);
  // A layout effect runs before the browser paints, so the empty first render need not become
  // visible.
  useLayoutEffect(() => void setVacationCalculationIsOpen({ isVacationCalculationOpen: true }), []);
  // Tied to the flag and not to mounting, since nothing is on screen before it is set.
  useEffect(() => {
    if (isOpen) getVexor().send('select_vacation_date_page_loaded');
  }, [isOpen]);
  useBackPress(!IS_TABLET_YEAR_VIEW, () => {
    if (!IS_TABLET_YEAR_VIEW) return;
    void navigate(-1);
    // The flag has to be cleared on leaving, or the store would keep its class on the body and the
    // calculation would still count as open.
    void setVacationCalculationIsOpen({ isVacationCalculationOpen: false });
  });

  function goToSalary(): void {
    getVexor().send('vac_date_click_set_salary');
    void navigate(routes.calcVacation.getLocation({ source: getAppSource(), theme, specProject }));
  }

  // This return must stay below all the hooks, which have to run in the same order whether the
  // page is open or not.
  if (!isOpen) return null;
  return (
    <>
      <Weekdays isCollapsed />
      <div className={styles.action}>
        <Button size="l" stretched onClick={goToSalary}>
          <Headline level="1" weight="2">
            {formatMessage(messages.setSalary)}
          </Headline>
        </Button>
      </div>
      {/* The year of the range: a link may bring one that this year's grid would not show. */}
      <GridYear year={readDay(vacationStart).year} selectedDate={today} bottomOffset />
    </>
  );
}
