import { isAndroid } from '@tiptap/core';
import { Plugin, PluginKey } from '@tiptap/pm/state';
import { EditorExtension } from '../layer/editor-extensions';

const KEYS: Readonly<Record<string, string>> = {
  insertParagraph: 'Enter',
  deleteContentBackward: 'Backspace',
};

/**
 * Android's keyboards name no key, but say what is to be done. Left to the browser, that is done to the page, and the
 * toolkit has to guess from it what was meant: at the edges of lists it guesses wrong.
 */
export const SoftKeyboard = EditorExtension.create({
  name: 'softKeyboard',
  addProseMirrorPlugins: () => [
    new Plugin({
      key: new PluginKey('softKeyboard'),
      props: {
        handleDOMEvents: {
          beforeinput(view, event) {
            const key = KEYS[event.inputType];
            // A word that is still being composed belongs to the keyboard.
            if (!key || !isAndroid() || view.composing) return false;
            const isHandled = view.someProp('handleKeyDown', (handle) =>
              handle(view, new KeyboardEvent('keydown', { key })),
            );
            if (isHandled) event.preventDefault();
            return Boolean(isHandled);
          },
        },
      },
    }),
  ],
});
