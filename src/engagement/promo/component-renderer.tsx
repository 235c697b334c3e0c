/*
 * Renders React promos into nodes handed in from outside, with one root per node that is reused
 * until the node is unmounted.
 */
import { type PropsWithChildren, useEffect } from 'react';
import { flushSync } from 'react-dom';
import { createRoot, type Root } from 'react-dom/client';
import { getOrCreate } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';
import type { ComponentRendererDeps } from './registries';

const roots = new WeakMap<HTMLElement, Root>();

function MountReporter({ onMounted, children }: PropsWithChildren<{ onMounted?: () => void }>) {
  const report = useLatestCallback(() => onMounted?.());
  useEffect(() => void report(), [report]);
  return children;
}

/** Draws a promo that is a component of ours, outside the tree of the screens. */
export const componentRenderer: ComponentRendererDeps = {
  renderComponent(component, node, onMounted) {
    const root = getOrCreate(roots, node, () => createRoot(node));
    // Flushed at once, so the promo's elements are in the node when this returns.
    flushSync(() => root.render(<MountReporter onMounted={onMounted}>{component}</MountReporter>));
  },
  unmountComponent(node) {
    roots.get(node)?.unmount();
    // An unmounted root cannot render again, so the next render must create a new one.
    roots.delete(node);
  },
};
