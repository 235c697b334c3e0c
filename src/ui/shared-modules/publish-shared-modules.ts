import * as react from 'react';
import * as reactDom from 'react-dom';
import { Features, features, Source } from '@/config';
import { getMailFlags, initMailFlags, initMailSyncFlags, mailFlags } from '@/config/helper-flags';
import { noop } from '@/foundation/functions';
import * as messages from '@/foundation/messages';
import * as kit from '@/kit';
import { callLoader } from './page-loader';

/** Plug-in scripts must work with the page's own instances: a second React or a second store of flags would not do. */
export function publishSharedModules(): void {
  const modules = {
    react,
    'react-dom': reactDom,
    'react-intl': messages,
    '@korvalo/features': { Features, Source, default: features },
    '@korvalo/flags': { getMailFlags, initMailFlags, initMailSyncFlags, default: mailFlags },
    '@korvalo/kesto': kit,
  };
  for (const [name, value] of Object.entries(modules)) {
    callLoader('define', name, [], () => value);
    callLoader('require', [name], noop);
  }
}
