export { addMiddleware } from './add-middleware';
export { addSendHook } from './add-send-hook';
export type { Vexor } from './create-vexor';
export type { Middleware } from './radar-config';
export {
  EFormRadarNames,
  ERadarActions,
  ERadarTFeatures,
  ERepeatEventValues,
  formRadarCreator,
  RadarApiError,
  RadarCallNames,
  RadarEmoji,
} from './statistic-names';
export { TRAKIMO_PARAM_EVENTS, TRAKIMO_PLAIN_EVENTS } from './trakimo-events';
export { getVexor, setupVexorService, type VexorService } from './vexor-service';
