/*
 * Creates and deletes a calendar's public token on the server and mirrors the outcome in shared
 * state. Each action reports pending, fulfilled or rejected, and the handlers at the end turn
 * these into `isLoading` and `sharedToken`. The selectors read that state, so the link's address
 * follows from the token and is not stored.
 */
import { getApolloClient } from '@/client/graphql';
import { SHARING_CALENDAR_WITH_NO_AUTH_URL } from '@/config/constants';
import { coreLoggerDispatchAPIError } from '@/foundation/page';
import { createGlobalAction, createGlobalStateSelector, defineActionsOf } from '@/foundation/state';
import { publicSharingCalendarState as state } from '@/ui/state';
import { CreatePublicToken, DeletePublicToken } from './public-token.generated';

export const selectPublicSharingUid = createGlobalStateSelector(state, ({ uid }) => uid);
/** @public */
export const selectPublicSharedToken = createGlobalStateSelector(state, ({ sharedToken }) => sharedToken);
/**
 * Without a token the address is an empty string, not a base address with nothing after it.
 */
export const selectPublicCalendarUrl = createGlobalStateSelector(state, ({ sharedToken }) =>
  sharedToken ? `${SHARING_CALENDAR_WITH_NO_AUTH_URL}/${sharedToken}` : '',
);

export const turnOnPublicCalendarSharing = createGlobalAction(
  `${state.name}/turnOnPublicCalendarSharing`,
  async (uid: string) => {
    const client = await getApolloClient();
    const { data } = await client.mutate({
      mutation: CreatePublicToken,
      variables: { uid },
      refetchQueries: ['Calendar'],
    });
    // An answer without data gives `undefined`, which is stored as having no link.
    return { sharedToken: data?.createPublicToken.token };
  },
);

export const turnOffPublicCalendarSharing = createGlobalAction(
  `${state.name}/turnOffPublicCalendarSharing`,
  async (uid: string) => {
    const client = await getApolloClient();
    await client.mutate({ mutation: DeletePublicToken, variables: { uid }, refetchQueries: ['Calendar'] });
  },
);

/**
 * Sets the calendar that later answers are compared with in `storeToken`.
 */
export const setPublicSharingCalendar = defineActionsOf(state)(
  'setPublicSharingCalendar',
  (_now, calendar: { uid: string; sharedToken: string | undefined }) => calendar,
);

function startLoading(): void {
  state.set(() => ({ isLoading: true }));
}

/** By now the form may show another calendar. */
function storeToken(uid: string, sharedToken: string | undefined): void {
  // If A's answer arrives when B is shown, loading ends but B keeps its own token.
  state.set((now) => ({ isLoading: false, sharedToken: now.uid === uid ? sharedToken : now.sharedToken }));
}

function reportFailure(tag: string, error: unknown): void {
  coreLoggerDispatchAPIError(tag, error);
  // The token stays as it was, since the server has not confirmed a change.
  state.set(() => ({ isLoading: false }));
}

// Registered once, when the module is first loaded.
state.on(turnOnPublicCalendarSharing.pending, startLoading);
state.on(turnOnPublicCalendarSharing.fulfilled, ({ meta, payload }) =>
  storeToken(meta.arg, payload.sharedToken),
);
state.on(turnOnPublicCalendarSharing.rejected, ({ error }) => reportFailure('clnd-cr-pbl-tkn', error));

state.on(turnOffPublicCalendarSharing.pending, startLoading);
// The answer's own value is not read: success alone clears the token, and the address with it.
state.on(turnOffPublicCalendarSharing.fulfilled, ({ meta }) => storeToken(meta.arg, undefined));
state.on(turnOffPublicCalendarSharing.rejected, ({ error }) => reportFailure('clnd-dl-pbl-tkn', error));
