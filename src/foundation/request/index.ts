export { exposeDataLayer } from './expose-data-layer';
export { loadJsonp } from './jsonp';
export { mailApiRequest } from './mail-api/mail-api';
