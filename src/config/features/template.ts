/*
 * Turns a text with placeholders into a function: the text is cut once into fixed pieces and
 * slots, and each call fills the slots and joins everything.
 */
import { parseString, parseUrlString, type ValueParser } from './value-parsers';

/** How each variable is written: as text or URI-encoded. */
export type VariableDescriptors = Readonly<Record<string, ValueParser<unknown>>>;
export type TemplateValues = Readonly<Record<string, unknown>>;
export type Template = (values?: TemplateValues) => string;

const PLACEHOLDER = /(\\?)(\$\{(\w+)\})/g;

function removeBackslashes(text: string): string {
  return text.replace(/\\([${])/g, '$1');
}

function createSlot(name: string, placeholder: string, descriptor?: ValueParser<unknown>): Template {
  // Comparing with the two parsers also keeps out what a plain object inherits: a slot named
  // "constructor" stays as written.
  if (descriptor !== parseString && descriptor !== parseUrlString) return () => placeholder;
  return (values = {}) => {
    try {
      return String(descriptor(values[name]));
    } catch {
      // A value that cannot be converted leaves its slot empty, and the rest of the text survives.
      return '';
    }
  };
}

/** "${name}" is a slot, "\${name}" that text itself; a slot without a descriptor stays as it is written. */
export function compileTemplate(source: string, descriptors: VariableDescriptors): Template {
  const parts: Template[] = [];
  const addText = (text: string) => parts.push(() => text);
  let textStart = 0;
  for (const match of source.matchAll(PLACEHOLDER)) {
    const [whole, backslash, placeholder = '', name = ''] = match;
    const start = match.index ?? 0;
    addText(removeBackslashes(source.slice(textStart, start)));
    // The backslash is dropped and the placeholder becomes fixed text.
    if (backslash) addText(placeholder);
    else parts.push(createSlot(name, placeholder, descriptors[name]));
    textStart = start + whole.length;
  }
  addText(removeBackslashes(source.slice(textStart)));
  return (values) => parts.map((part) => part(values ?? {})).join('');
}
