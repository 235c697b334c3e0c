import { createLogger } from './create-logger';
import { createLevelMethods } from './level-methods';
import { universalOutput } from './output';

/** The log of this page, worker or engine. */
export const plexoLogger = createLogger({ output: universalOutput() }, createLevelMethods);
