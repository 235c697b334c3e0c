/** What the page framework, the statistics and the static hosts call the calendar. */
export const PROJECT_NAME = 'chronel';
