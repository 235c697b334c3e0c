/*
 * Puts the symbol counter around the text area, once, at module load.
 */
import { MultilineInput } from './multiline-input';
import { withSymbolCounter } from './with-symbol-counter';

export const MultilineInputWithCounter = /* @__PURE__ */ withSymbolCounter(MultilineInput);
