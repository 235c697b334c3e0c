/*
 * Chooses how the agenda page is framed: inside the calendar strip, or alone with a view menu in
 * the native toolbar.
 */
import { NativeRouteName } from '@/config';
import { HIDE_DATE_PICKER_IN_TOUCH_VIEWS } from '@/config/constants';
import { useNativeToolbarLayout, VIEW_TITLES, ViewMenuNativeRoute } from '@/ui/native';
import { WrapperWithCalendar } from '../strip';
import { AgendaPage, type AgendaPageProps } from './page/agenda-page';

/**
 * Created once, so the hook gets the same object on each render.
 */
const viewMenuRoute = new ViewMenuNativeRoute('agenda', {
  routeName: NativeRouteName.AGENDA,
  selectedOption: VIEW_TITLES.AGENDA,
});

export default function WrapAgendaPage(props: AgendaPageProps) {
  // The toolbar hook lives in its own component because hooks can't be called conditionally.
  if (HIDE_DATE_PICKER_IN_TOUCH_VIEWS) return <AgendaUnderViewMenu {...props} />;
  return (
    <WrapperWithCalendar>
      <AgendaPage {...props} />
    </WrapperWithCalendar>
  );
}

/** Where there is a strip, the toolbar is the strip's. */
function AgendaUnderViewMenu(props: AgendaPageProps) {
  useNativeToolbarLayout(viewMenuRoute);
  return <AgendaPage {...props} />;
}
