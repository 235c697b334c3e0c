import { combineTransactionSteps, getChangedRanges, getMarkRange, type Range } from '@tiptap/core';
import type { MarkType, Node } from '@tiptap/pm/model';
import { Plugin, PluginKey, type Transaction } from '@tiptap/pm/state';
import type { Transform } from '@tiptap/pm/transform';
import { isUrl, withScheme } from '@/foundation/links';

/** The address in a word, without the brackets and stops of the sentence around it. */
function findAddress(word: string): { address: string; offset: number } | undefined {
  const bare = word.replace(/^[(«"]+/, '');
  const address = bare.replace(bare.includes('(') ? /[.,;:!?»"]+$/ : /[.,;:!?»")]+$/, '');
  return isUrl(address) ? { address, offset: word.length - bare.length } : undefined;
}

/** The addresses that end within the range. Only the words that it touches are read, however long the text is. */
function findAddresses(doc: Node, { from, to }: Range): (Range & { address: string })[] {
  const found: (Range & { address: string })[] = [];
  doc.nodesBetween(from, to, (node, position) => {
    if (!node.isTextblock) return true;
    const blockStart = position + 1;
    const text = node.textBetween(0, node.content.size, undefined, ' ');
    const start = text.lastIndexOf(' ', from - blockStart - 1) + 1;
    for (const { 0: word, index } of text.slice(start, Math.max(to - blockStart, 0)).matchAll(/\S+/g)) {
      const wordStart = blockStart + start + index;
      const link = wordStart + word.length < to ? findAddress(word) : undefined;
      if (!link) continue;
      const linkStart = wordStart + link.offset;
      found.push({ from: linkStart, to: linkStart + link.address.length, address: link.address });
    }
    return false;
  });
  return found;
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

/** An address becomes a link when it is pasted, or when a blank or a new line follows it. */
export function createAutolinkPlugin(link: MarkType): Plugin {
  return new Plugin({
    key: new PluginKey('autolink'),
    appendTransaction(transactions, oldState, { doc, tr }) {
      const isTyped = transactions.every((one) => !one.getMeta('preventUpdate') && !one.getMeta('history$'));
      if (!isTyped || oldState.doc.eq(doc)) return null;
      const isPasted = transactions.some((one) => one.getMeta('paste'));
      const changes = combineTransactionSteps(oldState.doc, [...transactions]);
      for (const { oldRange, newRange } of getChangedRanges(changes)) {
        for (const place of [oldRange.from, oldRange.to]) followText(tr, changes, place, link);
        if (oldState.doc.content.size === doc.content.size) continue;
        const end = Math.min(newRange.to + (isPasted ? 1 : 0), doc.content.size);
        for (const { from, to, address } of findAddresses(doc, { from: newRange.from, to: end })) {
          if (!tr.doc.rangeHasMark(from, to, link))
            tr.addMark(from, to, link.create({ href: withScheme(address) }));
        }
      }
      return tr.docChanged ? tr : null;
    },
  });
}
