/** The server's numbers of the steps of a campaign. */
export const GamificationTaskId = {
  ADD_CALENDAR: 13,
  GENERATE_CONGRATULATION: 12,
  DO_NOT_SHOW_TWICE: 20,
} as const;
export type GamificationTaskId = (typeof GamificationTaskId)[keyof typeof GamificationTaskId];
