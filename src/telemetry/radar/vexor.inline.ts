/*
 * Makes one instance, sets it on the global object and offers it to a page's AMD loader.
 */
import { hasKey, isFunction } from '@/foundation/guards';
import { getPageGlobal } from '@/foundation/page';
import { createVexor } from './create-vexor';

const vexor = createVexor();
Object.assign(globalThis, { vexor });

const define = getPageGlobal('define');
if (isFunction(define) && hasKey(define, 'amd')) define('@korvalo/vexor', [], () => vexor);
