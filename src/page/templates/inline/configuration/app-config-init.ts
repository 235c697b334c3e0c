import { pageConsole } from '@/foundation/page';
import { boot } from '../boot-globals';
import { defineParsedConfig } from './define-parsed-config';

const dispatchSelfError = boot.coreLogger?.dispatchSelfError;

for (const [name, id] of [
  ['__APP_CONFIG', '__app_config__'],
  ['__MARVESTO_LOCAL', '__marvesto_local__'],
] as const) {
  defineParsedConfig(name, id, (failure, element, error, raw) => {
    pageConsole.warn(failure, element, 'failed:', error);
    if (failure === 'Config parse') dispatchSelfError?.('cfg-parse', error, { id: element, raw });
    else dispatchSelfError?.('cfg-def-prop', error, { id: element });
  });
}
