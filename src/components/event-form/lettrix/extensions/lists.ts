/*
 * Defines both kinds of list with their items, and turns typed markers and keys into changes of
 * them. A marker may lift its item to a list further out, renumber or split its list, or wrap its
 * line and join it to its neighbours. The steps of one change share a transaction, so places are
 * read again from it once a step has moved them.
 */
import { type CommandProps, getNodeType, InputRule, commands as toolkit } from '@tiptap/core';
import type { Node, NodeRange, NodeType, ResolvedPos } from '@tiptap/pm/model';
import type { Transaction } from '@tiptap/pm/state';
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

export const ITEM = 'listItem';

/** The parts of a list that a line has parted are one again. One whose number leaves a gap is a list of its own. */
function joinListsBelow(tr: Transaction, depth: number): void {
  const getEnd = () => tr.selection.$from.after(depth);
  const isPart = (below: Node | null) => {
    // From a start of 1 with three items, a list below that starts at 4 gives 3 and is joined; one
    // at 5 gives 4 and stays apart. Bullet lists have no start, so the place is NaN, which only
    // the negated test lets pass.
    const { type, attrs, childCount } = tr.selection.$from.node(depth);
    const place = below?.attrs.start - attrs.start;
    return below?.type === type && !(place < 0 || place > childCount);
  };
  while (isPart(tr.doc.nodeAt(getEnd()))) tr.join(getEnd());
}

/** The steps below a line that leaves their list go on counting. */
const countOn =
  (lift: (props: CommandProps) => boolean) =>
  (props: CommandProps): boolean => {
    const { tr } = props;
    const { $from, $to } = tr.selection;
    const items = $from.blockRange($to, ({ type }) => type.isInGroup('list'));
    if (!items) return lift(props);
    // Counted from the end of the document, the place behind the items is found again although the
    // lift shifts what comes before it.
    const rest = tr.doc.content.size - items.end;
    const isLifted = lift(props);
    const $next = tr.doc.resolve(tr.doc.content.size - rest);
    // With nothing before it and something after, the place now opens a list; the same parent as
    // before tells the parted remainder from a list nested deeper.
    const isParted = $next.nodeAfter && !$next.nodeBefore && $next.start(-1) === $from.start(items.depth - 1);
    // With the second of three items lifted from a list that starts at 1, the remainder starts at
    // 1 + 1 = 2.
    if (isParted) tr.setNodeAttribute($next.before(), 'start', items.parent.attrs.start + items.startIndex);
    return isLifted;
  };

/**
 * The line at the caret, with what a Backspace has left of its item: points of another kind between it and the rest of
 * its list.
 */
function getItemLines($from: ResolvedPos, type: NodeType): NodeRange | null {
  const holder = $from.node(-1);
  let next = $from.index(-1) + 1;
  const isList = () => holder.maybeChild(next)?.type.isInGroup('list');
  // Typing 2. on a line followed by bullets and then numbers passes over the bullets, so that they
  // go into the new item. With no list of the same kind behind them, only the line is taken.
  while (isList() && holder.child(next).type !== type) next++;
  return $from.blockRange(isList() ? $from.doc.resolve($from.posAtIndex(next, -1) - 1) : $from);
}

type IsNext = (list: Node | null, count?: number) => boolean;

/** The depth of the list around the item's own that its marker continues. */
function findListAround($from: ResolvedPos, isNext: IsNext): number | undefined {
  // Lists and items alternate on the way out: the item is one less deep than its line, its list
  // two less, the next list out four less.
  for (let depth = $from.depth - 4; depth > 0 && $from.node(depth + 1).type.name === ITEM; depth -= 2) {
    if (isNext($from.node(depth), $from.index(depth) + 1)) return depth;
  }
}

/**
 * A typed marker begins a list or goes on with one. In an item it says where that belongs: to a list further out, or
 * else under the item above.
 */
function listInputRule(find: RegExp, type: NodeType): InputRule {
  return new InputRule({
    find,
    handler({ state, range, match: [, number], chain }) {
      const { tr, schema } = state;
      // The number is still text here, so a typed 0 counts as one; the bullet pattern captures
      // nothing and gives null.
      const attrs = number ? { start: Number(number) } : null;
      const isNext: IsNext = (list, count = list?.childCount ?? 0) =>
        list?.type === type && (!attrs || list.attrs.start + count === attrs.start);
      tr.delete(range.from, range.to);

      const $from = tr.doc.resolve(range.from);
      const list = $from.node(-1).type.name === ITEM && $from.index(-1) === 0 ? $from.node(-2) : null;
      // It has this marker already.
      if (isNext(list, $from.index(-2))) return;
      // In a sublist of the second item of a numbered list that starts at 1, typing 3. fits the
      // outer list, as 1 + 2 = 3.
      const around = list && findListAround($from, isNext);
      if (around) {
        for (let depth = $from.depth - 2; depth > around; depth -= 2) chain().liftListItem(ITEM).run();
        return;
      }

      if (list?.type === type) {
        // The same kind with another number: 5. typed in the second item splits it off into a list
        // that starts at 5, while in the first item it renumbers the whole list.
        if ($from.index(-2) > 0) tr.split($from.before(-1));
        tr.setNodeAttribute(tr.selection.$from.before(-2), 'start', attrs?.start);
        return;
      }

      const isUnderItem = list && $from.index(-2) > 0;
      const lines = isUnderItem
        ? $from.blockRange($from, (node) => node === list)
        : getItemLines($from, type);
      // Null makes the toolkit drop the rule, so the typed marker stays as text.
      if (!lines) return null;
      const wrappers = [{ type, attrs }, { type: getNodeType(ITEM, schema) }];
      tr.wrap(lines, isUnderItem ? wrappers.reverse() : wrappers);
      if (isUnderItem) tr.join(lines.start);
      // The join took away the border between two items, so the new list begins one position
      // earlier.
      const start = isUnderItem ? lines.start - 1 : lines.start;
      if (isNext(tr.doc.resolve(start).nodeBefore)) tr.join(start);
      joinListsBelow(tr, tr.selection.$from.depth - 2);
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
    return [listInputRule(/^\s*[-+*]\s$/, this.type)];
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
    return [listInputRule(/^(\d+)\.\s$/, this.type)];
  },
});

export const ListKeymap = EditorExtension.create({
  name: 'listKeymap',
  addCommands: () => ({
    liftEmptyBlock: () => countOn(toolkit.liftEmptyBlock()),
    liftListItem: (item) => countOn(toolkit.liftListItem(item)),
  }),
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
        return editor
          .chain()
          .joinTextblockBackward()
          .command(({ tr }) => {
            // The line and the list above it were siblings, so the line's old depth is that of the
            // list which now holds the caret.
            joinListsBelow(tr, $from.depth);
            return true;
          })
          .run();
      },
    };
  },
});
