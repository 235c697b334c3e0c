/** When and where the user acts. */
export interface UserMoment {
  /** Milliseconds since the epoch. */
  now: number;
  timezone: string;
}
