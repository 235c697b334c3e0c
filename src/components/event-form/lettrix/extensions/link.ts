import { withScheme } from '@/foundation/links';
import { hasAllowedProtocol } from '@/ui/links';
import { EditorMarkExtension } from '../layer/editor-extensions';
import { createAutolinkPlugin } from './autolink';

declare module '@tiptap/core' {
  interface Commands<ReturnType> {
    link: { setLink: (attributes: { href: string }) => ReturnType };
  }
}

const readAddress = (anchor: HTMLElement) => withScheme(anchor.getAttribute('href') ?? '');

/** Mail addresses and phone numbers are not opened from here, but an edit must not lose them. */
const isKept = (address: string) => hasAllowedProtocol(address) || /^(?:mailto|tel):/i.test(address);

/** Of a link with any other address only the text stays. */
export const Link = EditorMarkExtension.create({
  name: 'link',
  priority: 1000,
  inclusive: false,
  keepOnSplit: false,
  addAttributes: () => ({ href: { default: null, parseHTML: readAddress } }),
  parseHTML: () => [{ tag: 'a[href]', getAttrs: (anchor) => isKept(readAddress(anchor)) && null }],
  renderHTML: ({ HTMLAttributes }) => [
    'a',
    { ...HTMLAttributes, target: '_blank', rel: 'noopener noreferrer' },
    0,
  ],
  addCommands: () => ({
    setLink:
      ({ href }) =>
      ({ commands }) =>
        commands.setMark('link', { href: withScheme(href) }),
  }),
  addProseMirrorPlugins() {
    return [createAutolinkPlugin(this.type)];
  },
});
