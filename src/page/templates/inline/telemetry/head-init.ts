import { boot } from '../boot-globals';

boot.TS = Date.now();
boot.pgid = (Date.now() + Math.random()).toString(36);
