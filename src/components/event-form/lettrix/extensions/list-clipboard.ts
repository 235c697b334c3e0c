import { Fragment, type Node, Slice } from '@tiptap/pm/model';
import { Plugin, PluginKey, Selection } from '@tiptap/pm/state';
import { EditorExtension } from '../layer/editor-extensions';
import { ITEM } from './lists';

const MARKER = /^\s*(?:[-+*•]|\d+\.)\s+/;
const getMarkerLength = (line: Node) => MARKER.exec(line.textContent)?.[0].length ?? 0;

/** Pasted lines as items, which take the place of what is selected in a list. */
function toItems(lines: readonly Node[], { $from, $to }: Selection): Slice | null {
  const [first] = lines;
  if (!first || lines.some((line) => !line.isTextblock)) return null;
  const isInText = $from.parentOffset > 0;
  const isMarked = getMarkerLength(first) > 0;
  if (lines.length === 1 && (isInText || !isMarked)) return null;

  // A line with a marker of its own does not go on with the text before the caret.
  const all = isInText && isMarked ? [first.type.create(), ...lines] : lines;
  const isBeforeText = $to.parentOffset < $to.parent.content.size;
  const isEdge = (place: number) => (isInText && place === 0) || (isBeforeText && place === all.length - 1);
  const items = all
    .filter(({ textContent }, place) => textContent.trim() || isEdge(place))
    .map((line) => $from.node(-1).type.create(null, line.cut(getMarkerLength(line))));
  return new Slice(Fragment.from(items), 2, 2);
}

/** Left to itself, the toolkit lays pasted items and lines into the item that the caret is in. */
export const ListClipboard = EditorExtension.create({
  name: 'listClipboard',
  addProseMirrorPlugins: () => [
    new Plugin({
      key: new PluginKey('listClipboard'),
      props: {
        handlePaste({ state, dispatch }, _event, slice) {
          const { selection, tr } = state;
          const { $from, from, to } = selection;
          if ($from.node(-1)?.type.name !== ITEM) return false;
          const isList = slice.content.firstChild?.type.isInGroup('list');
          const items = isList ? slice : toItems(slice.content.content, selection);
          if (!items) return false;
          tr.replace(from, to, items);
          const end = Selection.near(tr.doc.resolve(tr.mapping.map(to)), -1);
          dispatch(tr.setSelection(end).setMeta('paste', true).scrollIntoView());
          return true;
        },
      },
    }),
  ],
});
