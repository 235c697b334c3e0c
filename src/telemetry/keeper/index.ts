export {
  addHttpKeeperGqlInterceptor,
  addHttpKeeperInterceptor,
} from './requests/http-keeper';
export { createKeeperOperationNameLink } from './requests/operation-name-link';
export {
  endGoToDrafts,
  endOpenFormCreate,
  endOpenFormEdit,
  endQueryTime,
  endUrlOpenFormCreate,
  endUrlOpenFormEdit,
  endViewReady,
  endViewRoute,
  startEventsReady,
  startGoToDrafts,
  startOpenFormCreate,
  startOpenFormEdit,
  startQueryTime,
} from './timers/performance-marks';
