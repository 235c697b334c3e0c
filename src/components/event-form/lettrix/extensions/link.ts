import { hasAllowedProtocol } from '@/client/links';
import { EditorMarkExtension } from '../layer/editor-extensions';
import { createAutolinkPlugin } from './autolink';
import { withScheme } from './with-scheme';

declare module '@tiptap/core' {
  interface Commands<ReturnType> {
    link: { setLink: (attributes: { href: string }) => ReturnType };
  }
}

const readAddress = (anchor: HTMLElement) => withScheme(anchor.getAttribute('href') ?? '');

/** A link that could not be opened stays as plain text. */
export const Link = EditorMarkExtension.create({
  name: 'link',
  priority: 1000,
  inclusive: false,
  keepOnSplit: false,
  addAttributes: () => ({ href: { default: null, parseHTML: readAddress } }),
  parseHTML: () => [{ tag: 'a[href]', getAttrs: (anchor) => hasAllowedProtocol(readAddress(anchor)) && null }],
  renderHTML: ({ HTMLAttributes }) => ['a', { ...HTMLAttributes, target: '_blank', rel: 'noopener noreferrer' }, 0],
  addCommands: () => ({
    setLink: ({ href }) => ({ commands }) => commands.setMark('link', { href: withScheme(href) }),
  }),
  addProseMirrorPlugins() {
    return [createAutolinkPlugin(this.type)];
  },
});
