// Made from src/components/event-pages/rooms/store/series-dates.graphql by the build: change that file, not this one.

import { gql, type TypedDocumentNode } from '@apollo/client/core';

/** Internal type. DO NOT USE DIRECTLY. */
type Exact<T extends { [key: string]: unknown }> = { [K in keyof T]: T[K] };
/** Internal type. DO NOT USE DIRECTLY. */
export type Incremental<T> = T | { [P in keyof T]?: P extends ' $fragmentName' | '__typename' ? T[P] : never };
import type { RecurrenceFreq, WeekDayName } from '@/config';
/**
 * `toRecurrenceInput` builds the rule that is sent in this shape; only `freq` is required.
 */
export type RecurrenceInput = {
  freq: RecurrenceFreq;
  interval?: number | null | undefined;
  weekdays?: Array<RecurrenceWeekDayInput> | null | undefined;
  monthdays?: Array<number> | null | undefined;
  months?: Array<number> | null | undefined;
  /**
   * For a later time of a counted series `fetchRecurrenceDatesByRule` puts the remaining count
   * here, unless that is zero or null.
   */
  count?: number | null | undefined;
  /**
   * An instant, not a bare day: `toRecurrenceInput` moves it to the end of the chosen day, except
   * for a whole-day event whose value is already a midnight in UTC.
   */
  until?: string | null | undefined;
};

export type RecurrenceWeekDayInput = {
  day: WeekDayName;
  offset?: number | null | undefined;
};

export type seriesByEventQueryVariables = Exact<{
  start: string;
  end: string;
  eventUID: string;
  calendarUID: string;
}>;


/**
 * The list may be null; `fetchSavedDates` reads that as no dates.
 */
export type seriesByEventQueryAnswer = { seriesByEvent: Array<{ from: string, to: string }> | null };

export type seriesByRRuleQueryVariables = Exact<{
  start: string;
  end: string;
  recurrence: RecurrenceInput;
}>;


/**
 * Only the starts come back, so the caller adds the duration of the event to get each end.
 */
export type seriesByRRuleQueryAnswer = { seriesByRRule: Array<string> | null };

export const seriesByEventQuery: TypedDocumentNode<seriesByEventQueryAnswer, seriesByEventQueryVariables> = /* @__PURE__ */ gql(`query seriesByEventQuery($start: Time!, $end: Time!, $eventUID: UID!, $calendarUID: UID!) {
  seriesByEvent(
    start: $start
    end: $end
    eventUID: $eventUID
    calendarUID: $calendarUID
  ) {
    from
    to
  }
}`);

/**
 * Names no event, so it also works for a series that is not saved yet.
 */
export const seriesByRRuleQuery: TypedDocumentNode<seriesByRRuleQueryAnswer, seriesByRRuleQueryVariables> = /* @__PURE__ */ gql(`query seriesByRRuleQuery($start: Time!, $end: Time!, $recurrence: RecurrenceInput!) {
  seriesByRRule(start: $start, end: $end, recurrence: $recurrence)
}`);
