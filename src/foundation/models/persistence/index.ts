export { List } from './list';
export { Model } from './model';
