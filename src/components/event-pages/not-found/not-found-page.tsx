/*
 * Makes the not-found page a route of its own, with a native toolbar and a sidebar toggle. The
 * page's button and the back press share one handler, which leads to the root route with the
 * current source and appearance.
 */
import { useNavigate } from 'react-router';
import { getAppSource } from '@/config';
import { routes, TOUCH_EDIT_EVENT_TITLE } from '@/navigation';
import { TitledNativeRoute, useBackPress, useNativeToolbarLayout, useSidebarToggle } from '@/ui/native';
import { selectAppearance } from '@/ui/theme';
import { EventNotFoundPage, type EventNotFoundPageProps } from './event-not-found';

const toolbarRoute = new TitledNativeRoute('not_found', { title: TOUCH_EDIT_EVENT_TITLE });

export default function Page404(props: Omit<EventNotFoundPageProps, 'onReturnClick'>) {
  const navigate = useNavigate();
  const goToRoot = () => void navigate(routes.root.getLocation(getAppSource(), selectAppearance()));

  useNativeToolbarLayout(toolbarRoute);
  useSidebarToggle();
  useBackPress(false, goToRoot);

  return <EventNotFoundPage {...props} onReturnClick={goToRoot} />;
}
