/*
 * Builds one controller with its renderer on the page's body and starts it; the module keeps it,
 * so later calls return early.
 */
import { isDocumentContext } from '@/foundation/page';
import { DEFAULT_CLASSNAME } from './base-renderer';
import { StyledTitleController } from './styled-title-controller';
import { StyledTitleRenderer } from './styled-title-renderer';
import './styled-title.css';

let controller: StyledTitleController | undefined;

/** From now on the page draws the tooltips of its "title" attributes itself. */
export function setupStyledTitle(): void {
  // The controller reads `document` as soon as it is built, so the context is checked first.
  if (controller || !isDocumentContext()) return;
  controller = new StyledTitleController({
    renderer: new StyledTitleRenderer({
      rootElement: document.body,
      elementClassList: [DEFAULT_CLASSNAME, 'calendar-styled-title'],
    }),
    scrollableQuerySelectors: ['.ScrollbarsCustom-Scroller'],
  });
  controller.setup();
}
