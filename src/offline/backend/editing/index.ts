export { followMovedTime } from './follow-moved-time';
export { moveSeries } from './move-series';
