/*
 * Builds click handlers for call links in two steps: a row first binds its link and event uid, and
 * the tap then opens the link and reports either a click or a bad address.
 */
import { useCallback } from 'react';
import { IS_IFRAME_IN_SILVANO } from '@/config/constants';
import { LinkTarget } from '@/foundation/links';
import { getVexor } from '@/telemetry/radar';
import { openLink } from '@/ui/links';

/** Inside the mail's frame a call must not take the calendar's place. */
export function useCallLinkOpener(
  target: LinkTarget = IS_IFRAME_IN_SILVANO ? LinkTarget.blank : LinkTarget.self,
) {
  // The callback keeps its identity while `target` stays the same, so rows that receive it are not
  // drawn again for nothing.
  return useCallback(
    (callLink: string, eventUid: string) => () => {
      if (openLink(callLink, target) === 'opened') getVexor().send('agenda-call-click');
      else getVexor().send('call-bad-url', { rlog: 'call-bad-url', rlog_message: { eventUid } });
    },
    [target],
  );
}
