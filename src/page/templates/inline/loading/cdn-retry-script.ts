import { boot } from '../boot-globals';
import { createRetryCDN } from './cdn-retry';

boot.createRetryCDN = createRetryCDN;
