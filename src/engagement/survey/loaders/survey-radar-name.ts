/**
 * Names the radar events of the survey loaders; the type derived from the values lets `sendRadar`
 * accept only these strings.
 */
export const SurveyRadarName = {
  Update: 'feedback-loader_update',
  PassHalvik: 'feedback-loader_halvik-pass',
  ApiFetchLastVotedDateGroup: 'feedback-loader_api-last-voted-date-group',
  Show: 'feedback-loader_show',
  Close: 'feedback-loader_close',
  EnableDarkMode: 'feedback-loader_set-dark_on',
  DisableDarkMode: 'feedback-loader_set-dark_off',
} as const;
export type SurveyRadarName = (typeof SurveyRadarName)[keyof typeof SurveyRadarName];
