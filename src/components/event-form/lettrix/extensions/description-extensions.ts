/*
 * Puts together the extensions that define what a description may contain and how its editor
 * behaves. Every call builds a new list, in which only the placeholder's text depends on the
 * caller.
 */
import type { AnyExtension } from '@tiptap/core';
import { createEditorExtensions } from '../layer/editor-extensions';
import { CleanupExtension } from './cleanup-extension';
import { Color, Highlight, TextStyle } from './colors';
import { Bold, Italic, Underline } from './emphasis';
import { foreignMarkup } from './foreign-markup';
import { Link } from './link';
import { ListClipboard } from './list-clipboard';
import { BulletList, ListItem, ListKeymap, OrderedList } from './lists';
import { Placeholder } from './placeholder';
import { SoftKeyboard } from './soft-keyboard';
import { Document, HardBreak, History, Paragraph, Text } from './structure';

/** All that a description can hold. Of any other markup only the text stays. */
export function createDescriptionExtensions(placeholder: string): AnyExtension[] {
  // Among extensions of equal priority the toolkit keeps this order in the schema. Paragraph
  // therefore comes before the blocks of foreignMarkup: where a block is required and several
  // would fit, ProseMirror fills in the first, which should be a paragraph and not a heading.
  return [
    ...createEditorExtensions([Document, Paragraph, Text]),
    ...createEditorExtensions([
      Bold,
      Italic,
      Underline,
      ListItem,
      BulletList,
      OrderedList,
      HardBreak,
      History,
      Link,
      TextStyle,
      Color,
      Highlight,
      ...foreignMarkup,
    ]),
    ListKeymap,
    ListClipboard,
    SoftKeyboard,
    CleanupExtension,
    Placeholder.configure({ placeholder }),
  ];
}
