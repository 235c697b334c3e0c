import { ApolloLink, type DefaultContext } from '@apollo/client/core';
import { OFFLINE_REQ_MARK_ENABLED } from '@/config/constants';

export const OFFLINE_REQUEST_HEADER = 'X-OFFLINE-CALENDAR-REQUEST';

/** Whether a screen asks, or the offline layer for its own copy. */
export const OfflineRequestKind = { REGULAR: 0, OFFLINE: 1 } as const;
export type OfflineRequestKind = (typeof OfflineRequestKind)[keyof typeof OfflineRequestKind];

/** The offline layer marks its own requests; this marks all others, or takes the marks off. */
export function createOfflineMarkerLink(): ApolloLink {
  return new ApolloLink((operation, forward) => {
    operation.setContext(({ headers }: DefaultContext) => {
      const { [OFFLINE_REQUEST_HEADER]: kind = OfflineRequestKind.REGULAR, ...others } = headers ?? {};
      return { headers: OFFLINE_REQ_MARK_ENABLED ? { ...others, [OFFLINE_REQUEST_HEADER]: kind } : others };
    });
    return forward(operation);
  });
}
