/** Views as addresses and settings name them. */
export const ViewName = { YEAR: 'year', WEEK: 'week', MONTH: 'month', AGENDA: 'agenda', DAY: 'day' } as const;
export type ViewName = (typeof ViewName)[keyof typeof ViewName];

/** Views of the touch app, also the values of the address parameter "view". */
export const TouchViewMode = {
  AGENDA: 'agenda',
  DAY: 'day',
  WEEK: 'week',
  ML_EVENTS: 'mlEvents',
  YEAR: 'yearView',
} as const;
export type TouchViewMode = (typeof TouchViewMode)[keyof typeof TouchViewMode];

/** The only module that the address parameter "sourceModule" may name. */
export const AgendaView = { Agenda: 'agenda' } as const;
export type AgendaView = (typeof AgendaView)[keyof typeof AgendaView];

/** Who opened the creation of an event: the address parameter "createSource". */
export const OnboardingSource = {
  superApp: 'superapp',
  /** The mail web interface. */
  silvano: 'silvano',
  onboarding: 'onboarding',
} as const;
export type OnboardingSource = (typeof OnboardingSource)[keyof typeof OnboardingSource];
