/*
 * Builds the root of the touch interface and picks one of two trees: a public day view for a
 * shared calendar token, or the user's full calendar. The document is prepared and the url
 * parameters are read before either is rendered. In the full calendar, the router and the native
 * requests sit inside the Apollo and modal providers, while location tracking and toasts stay
 * outside them.
 */
import { ApolloProvider } from '@apollo/client/react';
import { useEffect, useState } from 'react';
import type { GraphqlClient } from '@/client/graphql';
import { isSharedCalendarTokenMode } from '@/client/page';
import { BUILD_VERSION } from '@/config/constants';
import { buildUrl } from '@/foundation/links';
import { getSearchParams, normalizeUrlParams, type UrlParams } from '@/navigation';
import { AppLogger } from '@/telemetry/logger';
import { PageSkeleton } from '@/ui/elements';
import { useTrackLocation } from '@/ui/screen';
import { NotifyStack } from '../toasts';
import { NativeThemeListener } from './effects/native-theme-listener';
import { useNativeViewRequests } from './effects/use-native-view-requests';
import { ModalsProvider } from './modals/modals-provider';
import { touchPageRegistry } from './page-registry';
import { prepareDocument } from './prepare-document';
import { TouchRouter } from './router/touch-router';

interface TouchAppProps {
  client: GraphqlClient;
}

/**
 * Kept outside the component, so that a second mount gets the parameters of the first opening and
 * not those of the page the user has since gone to.
 */
let initialUrlParams: UrlParams | undefined;

/**
 * Prepares the document on each call, but reads the address only on the first: `??=` keeps what is
 * already there.
 */
function startTouchApp(): UrlParams {
  prepareDocument();
  initialUrlParams ??= normalizeUrlParams(getSearchParams());
  return initialUrlParams;
}

/** The calendar for fingers. */
export function TouchApp({ client }: TouchAppProps) {
  // Passed as a function and not called here, so React runs it when the state is created and not
  // on each render.
  const [urlParams] = useState(startTouchApp);
  if (!isSharedCalendarTokenMode) return <UserCalendar client={client} urlParams={urlParams} />;
  const { PublicDayView } = touchPageRegistry;
  return (
    <ApolloProvider client={client}>
      <PublicDayView />
      <PageSkeleton />
    </ApolloProvider>
  );
}

function UserCalendar({ client, urlParams }: TouchAppProps & { urlParams: UrlParams }) {
  // The parameters come from state that is never set again, so this logs on mount and not on
  // navigation.
  useEffect(() => {
    // As an address: in that form the log tells the token of a letter's link from the uid of an event.
    AppLogger.get().info('[TouchApp] initial url params', { initialUrlParams: buildUrl('', urlParams) });
    AppLogger.get().info('[TouchApp] app version', { BUILD_VERSION });
  }, [urlParams]);
  return (
    <>
      <LocationTracker />
      <NativeThemeListener>
        <ApolloProvider client={client}>
          <ModalsProvider>
            <TouchRouter />
            <NativeViewRequests source={urlParams.source} />
          </ModalsProvider>
        </ApolloProvider>
        <NotifyStack position="centerBottom" />
      </NativeThemeListener>
    </>
  );
}

/** After the pages: the first of them may still be on its way from the root, which it replaces. */
function NativeViewRequests({ source }: Pick<UrlParams, 'source'>) {
  // The hook needs a component of its own: called in UserCalendar, it would run above the
  // providers that this one is placed in.
  useNativeViewRequests(source);
  return null;
}

/**
 * Should the hook set state, only this empty component renders again, not the whole calendar
 * beside it.
 */
function LocationTracker() {
  useTrackLocation();
  return null;
}
