export { List, type ListFetchOptions } from './list';
export { type FetchOptions, Model, type ModelMockEntry } from './model';
export type { ModelRequest, ModelStorage } from './model-request';
export type { UrlTemplate } from './model-url';
