/** The direction of imports. A folder may import only from those before it, types included. */
export const layers = [
  'foundation',
  'config',
  'telemetry',
  'storage',
  'navigation',
  'kit',
  'booking',
  'ui',
  'client',
  'offline',
  'shell',
  'engagement',
  'components/recurrence',
  'components/event-colors',
  'components/form-model',
  'components/event-services',
  'components/form-services',
  'components/controls',
  'components/attendees',
  'components/event-form',
  'components/event-pages',
  'components/vacation',
  'components/views',
  'components/calendars',
  'components/sidebar',
  'components/settings',
  'components/pages',
  'page',
  'standalone',
];

/** Folders that run elsewhere too, and may import even less. */
export const narrowLayers = [
  { folder: 'kit', allowed: [], reason: 'The kit knows nothing of ours' },
  { folder: 'booking', allowed: ['kit'], reason: 'The room planner uses the kit alone' },
  {
    folder: 'standalone',
    allowed: [],
    refused: [/^react\b/],
    reason: 'Stand-alone programs share nothing with the calendar',
  },
  {
    folder: 'offline/backend',
    allowed: ['foundation', 'config', 'telemetry', 'storage'],
    refused: [/^react\b/, /\/react$/, /^config\/(constants|user-time|date-texts|settings-tab|devtools)$/],
    reason: 'The backend also runs in the worker and in Node: take settings as arguments, and no React',
  },
];

/** Files that are doors beside their folder's `index.ts`, which would load them too early or import in a circle. */
export const sideDoors = [
  'booking/confroom-status',
  'booking/dictionary',
  'client/http/offline-response',
  'config/app-environment/runtime-env',
  'config/constants',
  'config/date-texts',
  'config/default-addresses',
  'config/devtools',
  'config/head',
  'config/settings-tab',
  'config/user-time',
  'config/vocabulary/call-info',
  'config/vocabulary/file-key',
  'config/vocabulary/graphql-enums',
  'offline/load-offline-backend',
  'telemetry/errors/inline-source',
  'telemetry/keeper/inline-source',
  'telemetry/radar/inline-source',
  'telemetry/tracer/inline-source',
  'ui/modals/use-steering',
];

/** Libraries in their own right: their doors are for others, and inside them every file may be imported. */
export const libraries = ['foundation', 'telemetry', 'kit', 'offline/backend'];
