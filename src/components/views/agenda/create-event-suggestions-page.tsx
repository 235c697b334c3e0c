/*
 * The page that offers templates for a new event. The day comes from the route, the list shows the
 * suggestions for it, and choosing one opens the form in the same webview.
 */
import { useParams } from 'react-router';
import { getToday } from '@/config/user-time';
import { ALL_TEMPLATES, readRouteDay } from '@/navigation';
import {
  TitledNativeRoute,
  useBackPress,
  useInitializationAnalytics,
  useNativeToolbarLayout,
} from '@/ui/native';
import { useOpenCreateEventForm } from '@/ui/screen';
import { CreateEventSuggestionList } from './suggestions/create-event-suggestion-list';
import styles from './suggestions/suggestions.module.css';
import { CREATE_EVENT_SUGGESTIONS } from './suggestions/templates';

/**
 * Made once outside the component, so each render hands the toolbar hook the same object.
 */
const nativeRoute = new TitledNativeRoute('template/events', { title: ALL_TEMPLATES });

export default function CreateEventSuggestionsPage() {
  // May be absent or not a day; the list then gets today.
  const { date } = useParams();
  // This page is a pop-up itself.
  const openForm = useOpenCreateEventForm({ openInCurrentWebview: true });
  useNativeToolbarLayout(nativeRoute);
  useBackPress(true);
  // The suggestions are a constant, so success waits for nothing.
  useInitializationAnalytics({ successCondition: true });

  return (
    <div className={styles.page}>
      <CreateEventSuggestionList
        createEventActions={CREATE_EVENT_SUGGESTIONS}
        selectedDate={readRouteDay(date) ?? getToday()}
        onCreateEvent={openForm}
        source="templates"
      />
    </div>
  );
}
