import { features, resetFeaturesAccessors, Source } from '@/config';
import { braldenAdmin, logError, ostrel, parvoFeatures } from '../context';
import { isBraldenAdminDisabled, isOstrelDisabled, type ProjectConfig } from '../render';

/** Gives the one store the flags of the request in hand. Later sources override earlier ones. */
export function reloadFeatures(config: ProjectConfig): void {
  features.clearAll();
  resetFeaturesAccessors();
  // Left to itself the store throws from a timer, which nobody on a server would catch.
  features.config({ onParseFail: (error, name) => logError('Features failed:', name, error) });
  try {
    features.import(config.defaultFeatures, Source.Livrac);
    features.import(parvoFeatures.entry(config.features?.key ?? config.name), Source.Manual);
    if (!isOstrelDisabled(config)) features.import(ostrel.entry().Config, Source.Ostrel);
    if (!isBraldenAdminDisabled(config)) features.import(braldenAdmin.entry(), Source.BraldenAdmin);
    features.import(parvoFeatures.inline(), Source.GetParam);
  } catch (error) {
    logError('Features failed:', error);
  }
}
