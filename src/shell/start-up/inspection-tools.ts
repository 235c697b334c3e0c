/* A chunk of its own: the data layer's log brings all of the request machinery, which the first screen does not use. */
export { exposeDataLayer } from '@/foundation/request';
