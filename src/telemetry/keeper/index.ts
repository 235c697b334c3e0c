export {
  addHttpKeeperGqlInterceptor,
  addHttpKeeperInterceptor,
  KEEPER_GQL_OP_NAME_HEADER,
} from './http-keeper';
export { createKeeperOperationNameLink } from './operation-name-link';
export {
  endGoToDrafts,
  endOpenFormCreate,
  endOpenFormEdit,
  endQueryTime,
  endUrlOpenFormCreate,
  endUrlOpenFormEdit,
  endViewReady,
  endViewRoute,
  FORM_OPEN_SCORE,
  startEventsReady,
  startGoToDrafts,
  startOpenFormCreate,
  startOpenFormEdit,
  startQueryTime,
} from './performance-marks';
