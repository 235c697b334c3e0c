import { boot } from '../boot-globals';
import type { CdnRetryOptions } from './cdn-retry';

declare const $OPTIONS: CdnRetryOptions;

boot.createRetryCDN?.($OPTIONS);
