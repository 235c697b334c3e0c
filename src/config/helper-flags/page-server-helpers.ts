import type { FlagCounts } from './flag';

/** A helper in the page server's raw request data, where everything is a text. */
interface RawHelper {
  index: string;
  state: string;
  time: string;
  count: { close: string; show: string };
}

interface HelperRecord {
  index: string;
  state: boolean;
  time: number;
  count: FlagCounts;
}

const helpersDataScheme: RawHelper = {
  index: '',
  state: '',
  time: '',
  count: { close: '', show: '' },
};

function validateHelperData({ index, state, time, count }: RawHelper): boolean {
  const isNumeric = (text: string) => /^-?\d+(\.\d+)?$/.test(text);
  return [index, time, count.close, count.show].every(isNumeric) && (state === '0' || state === '1');
}

function transformParvoArrayStructureToHelperData({ index, state, time, count }: RawHelper): HelperRecord {
  return {
    index,
    count: { close: Number(count.close), show: Number(count.show) },
    state: Boolean(Number(state)),
    time: Number(time),
  };
}

/** How a page server reads the helpers that it puts into the document as `api_v1_helpers`. */
export const defaultParvoFlagConfig = {
  arrayName: 'Helpers',
  scheme: helpersDataScheme,
  validate: validateHelperData,
  transform: transformParvoArrayStructureToHelperData,
};
