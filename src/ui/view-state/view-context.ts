/*
 * Gives readers a calendar context whose actions do nothing, so that code written for one runs
 * without a provider. The context object stays inside the module and only the hook leaves it, so
 * its readers get the default value below.
 */
import { createContext, useContext } from 'react';
import { VIEW_MODE_DEFAULT } from '@/config/constants';
import { noop } from '@/foundation/functions';

const ignore: (...args: unknown[]) => void = noop;
/**
 * One Date, made when the module loads, serves all three date fields. It does not move on with the
 * clock.
 */
const loadedAt = new Date();

/** The touch app provides no value of its own: every reader gets this one. */
const ViewContext = createContext({
  allowOpenEvent: true,
  hasActionParam: false,
  isOnSearchPage: false,
  createEventPayload: undefined,
  openCalendarPayload: undefined,
  openEventPayload: undefined,
  openImportLinkFormPayload: undefined,
  openCalendar: ignore,
  openEvent: ignore,
  openImportLinkForm: ignore,
  resetQuery: ignore,
  setEventUrl: ignore,
  setSearchPage: ignore,
  setSelectedAndViewDate: ignore,
  setSelectedDate: ignore,
  setViewDate: ignore,
  setViewMode: ignore,
  paramsDate: loadedAt,
  selectedDate: loadedAt,
  viewDate: loadedAt,
  redirect: null,
  utmMetrics: {},
  viewMode: VIEW_MODE_DEFAULT,
});

export function useViewContext() {
  return useContext(ViewContext);
}
