export { moveSeries } from './move-series';
export { getUsualTimes, placeOnDay } from './times-on-day';
