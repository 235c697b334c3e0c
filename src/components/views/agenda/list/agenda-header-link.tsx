/*
 * Shows the link in a day's header and reports both its appearance and its clicks. One
 * build-time-like flag picks the text and the metric name together, so the two cannot disagree.
 */
import { useEffect } from 'react';
import { UPDATES_PAGE_ENABLED } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { getVexor } from '@/telemetry/radar';
import { messages } from '../messages';
import { AgendaBlockLink } from './agenda-block';

/** Leads to the updates, or to the invitations where there is no such page. */
export function AgendaHeaderLink({ testId, onClick }: { testId?: string; onClick?: () => void }) {
  const name = UPDATES_PAGE_ENABLED ? 'updates' : 'invite';
  useEffect(() => getVexor().send(`show_${name}`), [name]);

  return (
    <AgendaBlockLink
      text={formatMessage(UPDATES_PAGE_ENABLED ? messages.updates : messages.invitations)}
      testId={testId}
      onClick={() => {
        // The caller's handler is optional and runs before the click is reported.
        onClick?.();
        getVexor().send(`click_${name}`, { dwh: { buttom_source: 'agenda' } });
      }}
    />
  );
}
