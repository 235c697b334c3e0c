export { randomId } from './random-id';
export { createUuid } from './uuid';
