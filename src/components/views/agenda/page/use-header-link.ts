/*
 * Chooses the link in the agenda's header: the updates if their page is enabled, otherwise the
 * inbox. The result is a set of props for the list, of the same shape in both cases. The inbox
 * link also needs its page enabled and some inbox events.
 */
import { useNavigate } from 'react-router';
import { useHasInboxEvents } from '@/client/inbox';
import { EVENT_LIST_TEST_IDS } from '@/components/form-model';
import { getAppSource, isBundleOrSuperapp } from '@/config';
import { HIDE_DATE_PICKER_IN_TOUCH_VIEWS, INBOX_PAGE, UPDATES_PAGE_ENABLED } from '@/config/constants';
import { routes } from '@/navigation';
import { getVexor } from '@/telemetry/radar';

/** The link to the updates or the invitations. In the app the native menu has it instead. */
export function useHeaderLink() {
  const navigate = useNavigate();
  const source = getAppSource();
  const isAllowed = HIDE_DATE_PICKER_IN_TOUCH_VIEWS || !isBundleOrSuperapp(source);
  // Hooks must run in the same order on every render, so this is called before the branch and told
  // to skip when the link is not allowed or the updates take its place.
  const { hasInboxEvents } = useHasInboxEvents({ skip: !isAllowed || UPDATES_PAGE_ENABLED });

  if (UPDATES_PAGE_ENABLED) {
    return {
      withLinkButton: isAllowed,
      linkButtonTestId: EVENT_LIST_TEST_IDS.UPDATES_LINK,
      onLinkButtonClick: () => void navigate(routes.updates.getLocation(source)),
    };
  }
  return {
    withLinkButton: isAllowed && INBOX_PAGE && hasInboxEvents,
    linkButtonTestId: EVENT_LIST_TEST_IDS.INBOX_LINK,
    onLinkButtonClick: () => {
      getVexor().send(['inbox-link-click']);
      void navigate(routes.inbox.getLocation(source));
    },
  };
}
