import { boot } from '../boot-globals';

boot.CalendarJsBridge = boot.CalendarJsBridge || {};
