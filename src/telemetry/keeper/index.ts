export {
  addHttpKeeperGqlInterceptor,
  addHttpKeeperInterceptor,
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
  startEventsReady,
  startGoToDrafts,
  startOpenFormCreate,
  startOpenFormEdit,
  startQueryTime,
} from './performance-marks';
