import { boot } from './boot-globals';

boot.i18n = (text) => text;
