import { once } from 'es-toolkit';
import { coreLoggerDispatchError } from '@/foundation/page';
import { features, Source } from '../features';
import { type AppConfig, getAppConfig } from './app-config';

/** Later sources override earlier ones. */
function importSources({ features: flags, ostrel }: AppConfig): void {
  features.import(flags.online, Source.Livrac);
  if (!flags.ostrelDisabled) features.import(ostrel?.Config, Source.Ostrel);
  if (!flags.braldenAdminDisabled) features.import(flags.braldenAdmin, Source.BraldenAdmin);
  features.import(flags.inline, Source.GetParam);
}

/** Takes over the flags that the document carries; only the first call does anything. */
export const initClientFeatureFlags = once((): void => {
  const appConfig = getAppConfig();
  if (!appConfig) return;
  try {
    features.config({
      onParseFail: (error, name) => coreLoggerDispatchError(error, { data: name }, 'ftrs-parse'),
    });
    importSources(appConfig);
  } catch (error) {
    coreLoggerDispatchError(error, undefined, 'ftrs-init');
  }
});
