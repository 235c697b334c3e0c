import { pageConsole } from '@/foundation/page';
import { defineParsedConfig } from './define-parsed-config';

defineParsedConfig('__CLND_CONFIG', '__clnd-config__', (failure, id, error) => {
  pageConsole.error(failure, id, 'failed:', error);
});
