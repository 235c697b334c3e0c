/*
 * Gives the shown name of each call provider; the Record type demands a label for every
 * CallProvider.
 */
import { CallProvider } from '@/config';
import { formatMessage } from '@/foundation/messages';

export const CALL_PROVIDER_LABELS: Readonly<Record<CallProvider, string>> = {
  [CallProvider.TESMAR]: formatMessage({ id: 'GMQGKw==', defaultMessage: 'Tesmar Звонки' }),
  [CallProvider.ZUNTAL]: 'Tesmar Bralden',
  [CallProvider.TRUECONF]: 'TrueConf',
};
