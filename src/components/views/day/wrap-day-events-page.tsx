/*
 * One constant picks the frame of the day page: without a date picker the page keeps its header
 * under a native toolbar, otherwise it goes headerless into the calendar wrapper.
 */
import { WrapperWithCalendar } from '@/components/views/strip';
import { NativeRouteName } from '@/config';
import { HIDE_DATE_PICKER_IN_TOUCH_VIEWS } from '@/config/constants';
import { useNativeToolbarLayout, VIEW_MODE_TOOLBAR_TITLES, ViewMenuNativeRoute } from '@/ui/native';
import { DayEventsPage } from './day-events-page';

/**
 * Built once for the module, so each render passes the same object.
 */
const viewMenuRoute = new ViewMenuNativeRoute(NativeRouteName.DAY, {
  selectedOption: VIEW_MODE_TOOLBAR_TITLES.day,
});

export default function WrapDayEventsPage() {
  if (HIDE_DATE_PICKER_IN_TOUCH_VIEWS) return <DayUnderViewMenu />;
  return (
    <WrapperWithCalendar>
      <DayEventsPage hideHeader />
    </WrapperWithCalendar>
  );
}

/** Where there is a strip, the toolbar is the strip's. */
function DayUnderViewMenu() {
  // A component of its own lets this hook run in that branch alone.
  useNativeToolbarLayout(viewMenuRoute);
  return <DayEventsPage />;
}
