import { IS_TOUCH, STYLED_TITLE_DISABLED } from '@/config/constants';
import { coreLoggerDispatchSelfError, isDocumentContext } from '@/foundation/page';
import { engagementRegistry } from './engagement-registry';

/** Only where there is a mouse. Should they fail to load, the browser's own tooltips stay. */
export function startStyledTitles(): void {
  if (IS_TOUCH || STYLED_TITLE_DISABLED || !isDocumentContext()) return;
  engagementRegistry
    .loadStyledTitleModule()
    .then(({ setupStyledTitle }) => setupStyledTitle())
    .catch((error: unknown) => coreLoggerDispatchSelfError('styled-title', error));
}
