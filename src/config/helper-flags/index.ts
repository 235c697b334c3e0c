export { Flag } from './flag';
export { FlagCollection } from './flag-collection';
export { getMailFlags, initMailFlags, initMailSyncFlags, mailFlags } from './mail-flags';
export { defaultParvoFlagConfig } from './page-server-helpers';
export { SPEC_PROJECT_PROMO_PAGE, SPEC_PROJECT_TITLES } from './spec-project-flags';
