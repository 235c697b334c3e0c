import { combineTransactionSteps, getChangedRanges, getMarkRange, type Range } from '@tiptap/core';
import type { MarkType } from '@tiptap/pm/model';
import { type EditorState, Plugin, PluginKey, type Transaction } from '@tiptap/pm/state';
import type { Transform } from '@tiptap/pm/transform';
import { isUrl, withScheme } from '@/foundation/links';

/** The address in a word, without the brackets and stops of the sentence around it. */
function findAddress(word: string): { address: string; offset: number } | undefined {
  const bare = word.replace(/^[(«"]+/, '');
  const address = bare.replace(bare.includes('(') ? /[.,;:!?»"]+$/ : /[.,;:!?»")]+$/, '');
  return isUrl(address) ? { address, offset: word.length - bare.length } : undefined;
}

/** Only the words that the range touches are read, however long the text is. */
function linkAddresses(tr: Transaction, { from, to }: Range, link: MarkType, isFinished: boolean): void {
  tr.doc.nodesBetween(from, to, (node, position) => {
    if (!node.isTextblock) return true;
    const blockStart = position + 1;
    const text = node.textBetween(0, node.content.size, undefined, ' ');
    const start = text.lastIndexOf(' ', from - blockStart - 1) + 1;
    for (const { 0: word, index } of text.slice(start).matchAll(/\S+/g)) {
      const wordStart = blockStart + start + index;
      if (wordStart >= to) break;
      // Somebody may still be typing a word that nothing follows.
      const found = isFinished || wordStart + word.length < to ? findAddress(word) : undefined;
      if (!found) continue;
      const linkStart = wordStart + found.offset;
      const linkEnd = linkStart + found.address.length;
      if (tr.doc.rangeHasMark(linkStart, linkEnd, link)) continue;
      tr.addMark(linkStart, linkEnd, link.create({ href: withScheme(found.address) }));
    }
    return false;
  });
}

/** A link that shows its own address still does so after somebody has corrected that. */
function followText(tr: Transaction, { before, mapping }: Transform, place: number, link: MarkType): void {
  const range = getMarkRange(before.resolve(place), link);
  const text = range && before.textBetween(range.from, range.to);
  if (!text || !before.rangeHasMark(range.from, range.to, link.create({ href: withScheme(text) }))) return;
  const [from, to] = [mapping.map(range.from), mapping.map(range.to)];
  if (from >= to) return;

  const rest = tr.doc.textBetween(from, tr.doc.resolve(from).end(), undefined, ' ');
  const address = findAddress(rest.split(/\s/, 1)[0] ?? '')?.address;
  if (address === text) return;
  tr.removeMark(from, to, link);
  if (address) tr.addMark(from, from + address.length, link.create({ href: withScheme(address) }));
}

/** What was typed last. */
const autolink = new PluginKey<Range | null>('autolink');

const isTyped = (tr: Transaction) =>
  !['preventUpdate', 'history$', 'appendedTransaction'].some((name) => tr.getMeta(name));

const isWithin = (range: Range | null | undefined, { selection: { head } }: Transaction | EditorState) =>
  Boolean(range && range.from <= head && head <= range.to);

function followTyping(tr: Transaction, typed: Range | null): Range | null {
  // It grows by what is typed beside it, and not by what others write.
  const side = isTyped(tr) ? 1 : -1;
  const last = typed && { from: tr.mapping.map(typed.from, -side), to: tr.mapping.map(typed.to, side) };
  if (!tr.docChanged || !isTyped(tr) || isWithin(last, tr)) return last;
  return getChangedRanges(tr)[0]?.newRange ?? last;
}

/** The text as others shall have it, should its writer not go on with the last word. */
export function linkLastTyped(state: EditorState): Transaction {
  const { tr, schema } = state;
  const typed = autolink.getState(state);
  if (schema.marks.link && typed && typed.from < typed.to) linkAddresses(tr, typed, schema.marks.link, true);
  return tr;
}

/** An address becomes a link when it is pasted, when a blank or a new line follows it, and when its writer leaves it. */
export function createAutolinkPlugin(link: MarkType): Plugin {
  return new Plugin({
    key: autolink,
    state: { init: () => null, apply: followTyping },
    appendTransaction(transactions, oldState, state) {
      let { tr } = state;
      if (oldState.doc.eq(state.doc)) {
        const isLeft =
          transactions.some((one) => one.getMeta('blur')) || !isWithin(autolink.getState(state), state);
        if (isLeft) tr = linkLastTyped(state);
      } else if (transactions.every(isTyped)) {
        const isPasted = transactions.some((one) => one.getMeta('paste'));
        const changes = combineTransactionSteps(oldState.doc, [...transactions]);
        for (const { oldRange, newRange } of getChangedRanges(changes)) {
          for (const place of [oldRange.from, oldRange.to]) followText(tr, changes, place, link);
          if (oldState.doc.content.size !== state.doc.content.size)
            linkAddresses(tr, newRange, link, isPasted);
        }
      }
      return tr.docChanged ? tr : null;
    },
  });
}
