import { boot } from '../boot-globals';

declare const $TIMESPENT: { section: string; login: string };

boot.coreKeeper?.init({
  timespent: { ...$TIMESPENT, ...boot.__APP_CONFIG_OVERRIDES?.coreKeeper?.timespent },
});
