import {
  type CanCommands,
  type ChainedCommands,
  createDocument,
  Editor,
  type EditorOptions,
  type SingleCommands,
} from '@tiptap/core';
import { Fragment, type ResolvedPos, Slice } from '@tiptap/pm/model';
import { sanitizeDescription } from '@/components/form-model';
import { AppLogger } from '@/telemetry/logger';
import { EditorCommandManager } from './editor-command-manager';
import { LayerCommands } from './layer-commands';
import type { LettrixError } from './lettrix-error';

export interface ContentBoundEditorOptions extends Omit<Partial<EditorOptions>, 'content'> {
  /** HTML. */
  content?: string;
}

const sanitize = (html: string) => sanitizeDescription(html, { keepsStyles: true });

/** The toolkit takes several line breaks for one: a pasted letter would lose its empty lines. */
function parseTextLines(text: string, place: ResolvedPos): Slice {
  const { schema } = place.doc.type;
  const lines = text
    .split(/\r\n?|\n/)
    .map((line) => schema.node('paragraph', null, line ? schema.text(line, place.marks()) : []));
  return new Slice(Fragment.from(lines), 0, 0);
}

/** The toolkit's editor. All HTML that it takes is cleaned first: at its start, from its owner, from the clipboard. */
export class ContentBoundEditor extends Editor {
  /** The element of the `EditorContent` that shows it. */
  contentComponent: HTMLElement | null = null;

  constructor({ content = '', extensions = [], editorProps, ...options }: ContentBoundEditorOptions) {
    super({
      ...options,
      content: sanitize(content),
      extensions: [LayerCommands, ...extensions],
      editorProps: { ...editorProps, transformPastedHTML: sanitize, clipboardTextParser: parseTextLines },
      // As text, its paragraphs follow each other as they do on the page.
      coreExtensionOptions: { clipboardTextSerializer: { blockSeparator: '\n' } },
      injectCSS: false,
    });
  }

  override get commands(): SingleCommands {
    return new EditorCommandManager({ editor: this }).commands;
  }

  override chain(): ChainedCommands {
    return new EditorCommandManager({ editor: this }).chain();
  }

  override can(): CanCommands {
    return new EditorCommandManager({ editor: this }).can();
  }

  /**
   * Nobody typed this: it is no update, and cannot be undone. Only what differs is replaced, so that the caret of
   * somebody who writes in another place stays there.
   */
  replaceContent(html: string): void {
    const { parseOptions } = this.options;
    const next = createDocument(sanitize(html), this.schema, parseOptions);
    const { doc, tr } = this.state;
    const start = doc.content.findDiffStart(next.content);
    const end = doc.content.findDiffEnd(next.content);
    if (start === null || !end) return;
    // In "aa" that becomes "aaa", the same letter counts as old from both ends.
    const overlap = Math.max(0, start - Math.min(end.a, end.b));
    tr.replace(start, end.a + overlap, next.slice(start, end.b + overlap));
    if (tr.doc.eq(next)) {
      this.view.dispatch(tr.setMeta('addToHistory', false).setMeta('preventUpdate', true));
      return;
    }
    this.chain()
      .setMeta('addToHistory', false)
      .setContent(next.toJSON(), { emitUpdate: false, parseOptions })
      .run();
  }

  throwError(error: LettrixError): void {
    AppLogger.get().error('[ContentBoundEditor#throwError] editor failed', { error });
  }
}
