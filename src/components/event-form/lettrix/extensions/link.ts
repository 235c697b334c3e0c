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

/** A letter or a call: no page, but something for an app of the device. */
export const opensApp = (address: string) => /^(?:mailto|tel):/i.test(address);

const isKept = (address: string) => hasAllowedProtocol(address) || opensApp(address);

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
