import type { AnyExtension } from '@tiptap/core';

export {
  Extension as EditorExtension,
  Mark as EditorMarkExtension,
  Node as EditorNodeExtension,
} from '@tiptap/core';

/** Definitions of its own for one editor, with the same order, names and options. */
export function createEditorExtensions(definitions: readonly AnyExtension[]): AnyExtension[] {
  return definitions.map((definition) => definition.configure(definition.options));
}
