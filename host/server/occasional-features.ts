/** Remote keys of what interrupts, or takes the place of something else: no profile has them, the panel has switches. */
export const occasionalFeatures = {
  lastSignIn: { label: 'The message about the last sign-in', keys: { 'last-session-notify-enabled': true } },
  offlineReady: {
    label: 'The toast that offline mode is ready, in every web view that opens',
    keys: { 'notify-offline-ready': true },
  },
  twoStepCheck: { label: 'The two-step check at the start', keys: { 'use-2fa-check': true } },
  saveWarnings: {
    label: 'Warnings before a save',
    keys: {
      'show-event-warning-popup': true,
      'show-event-warning-popup-title-empty-message': true,
      'show-event-warning-popup-description-empty-message': true,
    },
  },
  promo: {
    label: 'A promo card, at most once a day',
    keys: {
      'enable-3promo': true,
      '3promo-enable-together': true,
      'nocode-cfg-together': {
        order: 1,
        target: { type: 'body' },
        storage: 'LS',
        closeLimit: 3,
        showLimit: 10,
        showInterval: 30,
      },
    },
  },
  promoWithoutLimits: {
    label: 'That promo card at every start, whatever its limits',
    keys: { 'promo-force-show-id': 'together' },
  },
  bookingForm: {
    label: "The intranet's booking form in a dialog, with the way back to the room planner",
    keys: { 'is-conf-room-booking-form-enabled': true },
  },
  survey: {
    label: 'A survey, at most once a day',
    keys: {
      csat_surveys: [{ surveyId: 111, permille: 1000, repeatAfterDays: 1 }],
      // As wide as the phone allows.
      'csat-styles': { minWidth: 'min(100% - 16px, 420px)' },
    },
  },
  surveyWithoutLimits: {
    label: 'That survey again and again, whatever its limits',
    keys: { csat_force_show_survey_id: 111 },
  },
  callPlugin: {
    label: "Video calls through the vendor's plug-in",
    keys: { 'trueconf-plugin-enabled': true, 'calls-v3': 'zuntal,trueconf' },
  },
};
