/**
 * Plain shapes for a user and a holiday, where the time zone and the e-mail notification switches
 * are separate types nested in the user.
 */
interface TimezoneInfo {
  name: string;
  /** Seconds east of UTC. */
  offset: number;
  regionID: number;
}

interface EmailNotificationsSettings {
  changeNotificationsEnabled: boolean;
  acceptedNotificationsEnabled: boolean;
  declinedNotificationsEnabled: boolean;
  tentativeNotificationsEnabled: boolean;
}

export interface User {
  email: string;
  name: string;
  workingDays: string[];
  workingTime: { from: string; to: string };
  timezone: TimezoneInfo;
  tutorial: string;
  /**
   * May be absent or null as well as false, so readers must handle each.
   */
  emailRemindersEnabled?: boolean | null;
  notifications?: EmailNotificationsSettings | null;
  features: string[];
  options: { isBiz: boolean; hasZuntalAccount: boolean };
  defaultCalendar: string;
}

export interface Holiday {
  kind: string;
  date: string;
}
