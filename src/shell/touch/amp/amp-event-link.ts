import { TESTING_ASYNC_ACTION_QUERY_PARAMS } from '@/config/constants';

const prefix = TESTING_ASYNC_ACTION_QUERY_PARAMS ? 'test_' : '';

const AMP_EVENT_ACTIONS = { EVENT_VIEW: `${prefix}eventView`, OPEN_EVENT: `${prefix}openEvent` };

interface AmpEventLink {
  token: string;
  statistic: string;
}

/** A link in an AMP letter names its event by a token that only the server can read. */
export function readAmpEventLink(params: Readonly<Record<string, string>>): AmpEventLink | undefined {
  const { action, shar_uid: sharedUid, uid } = params;
  if (action === AMP_EVENT_ACTIONS.OPEN_EVENT && sharedUid)
    return { token: sharedUid, statistic: 'ampev__open_event' };
  if (action === AMP_EVENT_ACTIONS.EVENT_VIEW && uid) return { token: uid, statistic: 'ampev__event_view' };
  return undefined;
}
