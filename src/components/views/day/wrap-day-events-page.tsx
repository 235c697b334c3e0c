import { WrapperWithCalendar } from '@/components/views/strip';
import { HIDE_DATE_PICKER_IN_TOUCH_VIEWS } from '@/config/constants';
import { DayEventsPage } from './day-events-page';

export default function WrapDayEventsPage() {
  if (HIDE_DATE_PICKER_IN_TOUCH_VIEWS) return <DayEventsPage />;
  return (
    <WrapperWithCalendar>
      <DayEventsPage hideHeader />
    </WrapperWithCalendar>
  );
}
