import { hasKey } from '@/foundation/guards';
import { getPageGlobal } from './page-global';

const DOCUMENT_NODE = 9;

/** True in a page, false in a worker and on the page server. */
export function isDocumentContext(): boolean {
  const document = getPageGlobal('document');
  return hasKey(document, 'nodeType') && document.nodeType === DOCUMENT_NODE;
}
