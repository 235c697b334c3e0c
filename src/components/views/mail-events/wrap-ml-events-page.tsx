/*
 * Puts the mail events page inside the calendar strip's wrapper, or shows it alone where the
 * config hides the date picker.
 */
import { WrapperWithCalendar } from '@/components/views/strip';
import { HIDE_DATE_PICKER_IN_TOUCH_VIEWS } from '@/config/constants';
import { MLEventsPage } from './ml-events-page';

export default function WrapMLEventsPage() {
  if (HIDE_DATE_PICKER_IN_TOUCH_VIEWS) return <MLEventsPage />;
  return (
    <WrapperWithCalendar currentWeekHoverEnabled={false}>
      <MLEventsPage />
    </WrapperWithCalendar>
  );
}
