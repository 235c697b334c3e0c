import { getNodeType, commands as toolkit } from '@tiptap/core';
import { pageConsole } from '@/foundation/page';
import { EditorExtension } from './editor-extensions';

declare module '@tiptap/core' {
  interface Commands<ReturnType> {
    lettrix: {
      blurEditor: () => ReturnType;
      /** Does what pressing these keys would: "Mod-b", "Shift-Enter". */
      runKeyboardShortcut: (name: string) => ReturnType;
    };
  }
}

/** The commands that every editor of ours has, beside or in place of the toolkit's. */
export const LayerCommands = EditorExtension.create({
  name: 'layerCommands',
  addCommands: () => ({
    blurEditor: toolkit.blur,
    runKeyboardShortcut: toolkit.keyboardShortcut,
    clearContent: (emitUpdate = false) => toolkit.clearContent(emitUpdate),
    setNode: (typeOrName, attributes) => (props) => {
      if (getNodeType(typeOrName, props.state.schema).isTextblock) {
        return toolkit.setNode(typeOrName, attributes)(props);
      }
      pageConsole.warn('[LETTRIX WARN]: Currently "setNode()" only supports text block nodes.');
      return false;
    },
  }),
});
