// Made from src/client/inbox/inbox.graphql by the build: change that file, not this one.

import { gql, type TypedDocumentNode } from '@apollo/client/core';

/** Internal type. DO NOT USE DIRECTLY. */
type Exact<T extends { [key: string]: unknown }> = { [K in keyof T]: T[K] };
/** Internal type. DO NOT USE DIRECTLY. */
export type Incremental<T> = T | { [P in keyof T]?: P extends ' $fragmentName' | '__typename' ? T[P] : never };
import type { Access, AttendeeRole, AttendeeStatus, CalendarType } from '@/config';
/**
 * The value type `never` lets no key through, so only an empty object fits.
 */
export type FetchHasInboxEventsVariables = Exact<{ [key: string]: never; }>;


/**
 * Has no `connection`, so `useHasInboxEvents` gives no `eventsCount` when it polls with this
 * document.
 */
export type FetchHasInboxEventsAnswer = { inbox: { events: { hasEvents: boolean } } };

export type FetchHasInboxEventsWithEventsVariables = Exact<{ [key: string]: never; }>;


/**
 * The nodes carry nothing but `uid`, because the poll uses only the number of edges.
 */
export type FetchHasInboxEventsWithEventsAnswer = { inbox: { events: { hasEvents: boolean, connection: { edges: Array<{ node: { uid: string } }> } } } };

export type FetchInboxVariables = Exact<{
  /**
   * May be null or left out, as the query declares a plain `Int` without an exclamation mark.
   * `useInbox` passes 2.
   */
  firstAttendees?: number | null | undefined;
}>;


/**
 * `from` and `to` arrive as strings, not as `Date` objects. Null has to be expected for
 * `recurrenceID`, `call`, `location`, the description inside it and the names of people; the
 * event's own `description` is a string. The length of `attendeesConnection.edges` follows
 * `firstAttendees`, so it cannot stand in for `attendeesCount`.
 */
export type FetchInboxAnswer = { inbox: { events: { hasEvents: boolean, connection: { pageInfo: { hasNextPage: boolean, hasPreviousPage: boolean }, edges: Array<{ cursor: string, node: { uid: string, title: string, from: string, to: string, fullDay: boolean, recurrenceID: string | null, status: AttendeeStatus, attendeesCount: number, call: string | null, description: string, access: Access, attendeesConnection: { edges: Array<{ node: { status: AttendeeStatus, role: AttendeeRole, user: { email: string, name: string | null } } }> }, organizer: { email: string, name: string | null, role: AttendeeRole, status: AttendeeStatus }, location: { description: string | null } | null, calendar: { uid: string, color: string, isMLCostil: boolean, type: CalendarType, title: string } } }> } } } };

/**
 * `gql` parses the text when the module loads. The PURE mark lets a bundler drop that call where
 * the document goes unused.
 */
export const FetchHasInboxEvents: TypedDocumentNode<FetchHasInboxEventsAnswer, FetchHasInboxEventsVariables> = /* @__PURE__ */ gql(`query FetchHasInboxEvents {
  inbox {
    events {
      hasEvents
    }
  }
}`);

/**
 * Asks for the first 100 edges, so with 130 invitations the poll would count 100 at most.
 * `FetchInbox` names the same field with the same argument; unless a field policy says otherwise,
 * Apollo's cache keeps both under one key, and a different number here would part them.
 */
export const FetchHasInboxEventsWithEvents: TypedDocumentNode<FetchHasInboxEventsWithEventsAnswer, FetchHasInboxEventsWithEventsVariables> = /* @__PURE__ */ gql(`query FetchHasInboxEventsWithEvents {
  inbox {
    events {
      hasEvents
      connection(first: 100) {
        edges {
          node {
            uid
          }
        }
      }
    }
  }
}`);

/**
 * Reads one page: `pageInfo` and `cursor` are fetched, but no `after` is passed. `status` occurs
 * on the event, on each attendee and on the organizer; `useInbox` counts by the event's.
 */
export const FetchInbox: TypedDocumentNode<FetchInboxAnswer, FetchInboxVariables> = /* @__PURE__ */ gql(`query FetchInbox($firstAttendees: Int) {
  inbox {
    events {
      hasEvents
      connection(first: 100) {
        pageInfo {
          hasNextPage
          hasPreviousPage
        }
        edges {
          cursor
          node {
            uid
            title
            from
            to
            fullDay
            recurrenceID
            status
            attendeesCount
            attendeesConnection(first: $firstAttendees) {
              edges {
                node {
                  user {
                    email
                    name
                  }
                  status
                  role
                }
              }
            }
            organizer {
              email
              name
              role
              status
            }
            call
            location {
              description
            }
            description
            calendar {
              uid
              color
              isMLCostil
              type
              title
            }
            access
          }
        }
      }
    }
  }
}`);
