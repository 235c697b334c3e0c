import { Plugin, PluginKey } from '@tiptap/pm/state';
import { EditorExtension } from '../layer/editor-extensions';

/** The toolkit writes it on what is copied out of an editor. */
const OWN_HTML_MARKER = '[data-pm-slice]';

let parser: DOMParser | undefined;

function dropForeignStyles(html: string): string {
  parser ??= new DOMParser();
  const pasted = parser.parseFromString(html, 'text/html');
  if (pasted.querySelector(OWN_HTML_MARKER)) return html;
  for (const span of pasted.querySelectorAll('span')) span.removeAttribute('style');
  return pasted.body.innerHTML;
}

/** Text pasted from a web page leaves that page's colours behind. */
export const CleanupExtension = EditorExtension.create({
  name: 'cleanup',
  addProseMirrorPlugins: () => [
    new Plugin({ key: new PluginKey('cleanup'), props: { transformPastedHTML: dropForeignStyles } }),
  ],
});
