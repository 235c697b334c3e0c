import { type Command, InputRule, wrappingInputRule } from '@tiptap/core';
import { EditorExtension, EditorNodeExtension } from '../layer/editor-extensions';
import { BLOCKS } from './structure';

declare module '@tiptap/core' {
  interface Commands<ReturnType> {
    lists: {
      toggleBulletList: () => ReturnType;
      toggleOrderedList: () => ReturnType;
    };
  }
}

const ITEM = 'listItem';

/** A typed marker begins a list. An item that has its own needs no second one. */
function listInputRule(config: Parameters<typeof wrappingInputRule>[0]): InputRule {
  const { find, handler } = wrappingInputRule(config);
  return new InputRule({
    find,
    handler: (typed) => {
      const { state, range } = typed;
      const $from = state.doc.resolve(range.from);
      const isMarked = $from.node(-2)?.type === config.type && $from.index(-1) === 0;
      if (!isMarked) return handler(typed);
      state.tr.delete(range.from, range.to);
    },
  });
}

export const ListItem = EditorNodeExtension.create({
  name: ITEM,
  content: BLOCKS,
  defining: true,
  parseHTML: () => [{ tag: 'li' }],
  renderHTML: () => ['li', 0],
});

export const BulletList = EditorNodeExtension.create({
  name: 'bulletList',
  group: 'block list ending',
  content: `${ITEM}+`,
  parseHTML: () => [{ tag: 'ul' }],
  renderHTML: () => ['ul', 0],
  addCommands: () => ({
    toggleBulletList:
      () =>
      ({ commands }) =>
        commands.toggleList('bulletList', ITEM),
  }),
  addInputRules() {
    return [listInputRule({ find: /^\s*[-+*]\s$/, type: this.type })];
  },
});

export const OrderedList = EditorNodeExtension.create({
  name: 'orderedList',
  group: 'block list ending',
  content: `${ITEM}+`,
  addAttributes: () => ({
    start: {
      default: 1,
      parseHTML: (list) => Number.parseInt(list.getAttribute('start') ?? '', 10) || 1,
      renderHTML: ({ start }) => (start === 1 ? {} : { start }),
    },
  }),
  parseHTML: () => [{ tag: 'ol' }],
  renderHTML: ({ HTMLAttributes }) => ['ol', HTMLAttributes, 0],
  addCommands: () => ({
    toggleOrderedList:
      () =>
      ({ commands }) =>
        commands.toggleList('orderedList', ITEM),
  }),
  addInputRules() {
    return [
      listInputRule({
        find: /^(\d+)\.\s$/,
        type: this.type,
        getAttributes: ([, number]) => ({ start: Number(number) }),
        joinPredicate: ([, number], list) => list.childCount + list.attrs.start === Number(number),
      }),
    ];
  },
});

/** The parts of a list that a line has parted are one again. */
const joinListsBelow =
  (depth: number): Command =>
  ({ tr }) => {
    const getEnd = () => tr.selection.$from.after(depth);
    const list = tr.selection.$from.node(depth);
    while (tr.doc.nodeAt(getEnd())?.sameMarkup(list)) tr.join(getEnd());
    return true;
  };

export const ListKeymap = EditorExtension.create({
  name: 'listKeymap',
  addKeyboardShortcuts() {
    const { editor } = this;
    return {
      Enter: () => editor.commands.splitListItem(ITEM),
      Tab: () => editor.commands.sinkListItem(ITEM),
      'Shift-Tab': () => editor.commands.liftListItem(ITEM),
      'Mod-Shift-7': () => editor.commands.toggleOrderedList(),
      'Mod-Shift-8': () => editor.commands.toggleBulletList(),
      // First the bullet goes, then the line itself, whose text joins the one above.
      Backspace: () => {
        const { empty, $from } = editor.state.selection;
        if (!empty || $from.parentOffset > 0) return false;
        const holder = $from.node(-1);
        const place = $from.index(-1);
        if (place === 0) return holder.type.name === ITEM && editor.commands.liftListItem(ITEM);
        if (!holder.child(place - 1).type.isInGroup('list')) return false;
        return editor.chain().joinTextblockBackward().command(joinListsBelow($from.depth)).run();
      },
    };
  },
});
