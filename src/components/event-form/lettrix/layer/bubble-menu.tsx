/*
 * Ties a React toolbar to the editor's plugin: the children are portalled into one div, which the
 * plugin puts on the page and takes off again.
 */
import { PluginKey } from '@tiptap/pm/state';
import { type ReactNode, useEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { type BubbleMenuOptions, createBubbleMenuPlugin } from './bubble-menu-controller';

interface BubbleMenuProps extends Omit<BubbleMenuOptions, 'element'> {
  pluginKey?: string;
  className?: string;
  children: ReactNode;
}

/** Floats its children beside the selected text. New floating options set it up anew. */
export function BubbleMenu({
  pluginKey = 'bubbleMenu',
  className = '',
  children,
  ...options
}: BubbleMenuProps) {
  const { editor, floatingOptions, updateDelay, disableHideOnBlur } = options;
  // Made once and kept, so the class name of the first render stays.
  const [element] = useState(() => Object.assign(document.createElement('div'), { className }));

  // A caller has to keep its floating options object stable: a new one on each render registers
  // the plugin again each time.
  useEffect(() => {
    if (editor.isDestroyed) return;
    const key = new PluginKey(pluginKey);
    editor.registerPlugin(
      createBubbleMenuPlugin(key, { editor, element, floatingOptions, updateDelay, disableHideOnBlur }),
    );
    return () => void editor.unregisterPlugin(key);
  }, [editor, element, pluginKey, floatingOptions, updateDelay, disableHideOnBlur]);

  return createPortal(children, element);
}
