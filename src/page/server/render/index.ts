export { getAppConfig, isBraldenAdminDisabled, isOstrelDisabled } from './app-config';
export { type BundlesInfo, filterEntries } from './page-files';
export type { PageOptions, PageProps, PageResult } from './page-result';
export type { ProjectConfig, ServerString } from './project-config';
export { render } from './render';
