export { occursAt } from './expand-occurrences';
export { findMovedTime, findNearest, toEndless } from './find-moved-time';
export { getRemainingCount } from './remaining-count';
export { buildSchedule, getLastStart, isDayOfSeries, type Series, toClockDay, toSeriesDay } from './schedule';
