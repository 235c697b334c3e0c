import type { CalendarEvent } from '@/client/models';
import { hasSameDays, MS_IN_DAY } from '@/foundation/dates';
import { buildSchedule, type Series, toEndless } from '@/offline/backend/recurrence';

type Content = Partial<Pick<CalendarEvent, 'description' | 'attendeesCount'>>;

export type KnownSeries = Series & Pick<CalendarEvent, 'title'> & Content & { organizer: { email: string } };

interface Sought {
  /** The series that has lost times, or one of these. */
  former: KnownSeries;
  /** The lost times, where more than that one is known. */
  lost: Series | undefined;
  /** By which the series has been known. */
  titles: readonly (string | undefined)[];
  isTitleNeeded: boolean;
  /** Nothing is left of the series. */
  isGone?: boolean;
  timezone: string;
}

const getOnly = <T>(found: readonly T[]) => (found.length === 1 ? found[0] : undefined);

const getLength = ({ from, to }: Series) => Date.parse(to) - Date.parse(from);

/** Without a description, any two may be alike. */
const hasSameContent = (series: Content, { description, attendeesCount }: Content) =>
  Boolean(description) && series.description === description && series.attendeesCount === attendeesCount;

type Ruled = Pick<Series, 'recurrence'>;

export function hasSameRule({ recurrence: rule }: Ruled, { recurrence: other }: Ruled): boolean {
  // A single time does not tell it.
  if (!rule || !other) return true;
  const isAsOften = rule.freq === other.freq && (rule.interval || 1) === (other.interval || 1);
  return isAsOften && hasSameDays(rule, other);
}

/**
 * Tells what others have split off a series by what they have left as it was: its hours and its rule or, where they have
 * changed these, its title. That says less, since other series may have it, too.
 */
export function createPartFinder({ former, lost, titles, isTitleNeeded, isGone, timezone }: Sought) {
  const first = lost ?? former;
  const occursAt = (series: Series, time: number) =>
    series.recurrence
      ? buildSchedule(series, timezone).between(time, time).length > 0
      : Date.parse(series.from) === time;
  const hasTitle = ({ title }: CalendarEvent) => titles.includes(title);
  const hasLength = (event: CalendarEvent) => getLength(event) === getLength(former);
  const goesOn = (series: CalendarEvent) =>
    hasLength(series) && hasSameRule(series, former) && occursAt(toEndless(series), Date.parse(first.from));
  return {
    /** Whether a time may be one of such a series. */
    isCandidate: (event: CalendarEvent): boolean =>
      event.organizer.email === former.organizer.email &&
      (hasTitle(event) || (hasLength(event) && occursAt(first, Date.parse(event.from)))),
    /** Nothing when several may be it. */
    choose(begun: readonly CalendarEvent[]): CalendarEvent | undefined {
      const inPlace = begun.filter(goesOn);
      const titled = begun.filter(hasTitle);
      if (inPlace.length === 0) return getOnly(titled);
      const same = inPlace.filter(hasTitle);
      if (same.length > 0) return getOnly(same);
      // Moved within the day, while another series has taken its hours.
      const near = titled.filter(
        ({ from }) => Math.abs(Date.parse(from) - Date.parse(first.from)) < MS_IN_DAY,
      );
      // In the place of one that they have ended there may be another.
      const renamed = inPlace.filter((series) => !isGone || hasSameContent(series, former));
      return getOnly(isTitleNeeded ? near : [...renamed, ...near]);
    },
  };
}
