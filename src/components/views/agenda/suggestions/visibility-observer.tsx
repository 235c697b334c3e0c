/*
 * Renders an element and watches it with an IntersectionObserver. Each report runs the general
 * handler, then the one for visible or hidden, then its "once" variant if that state has not been
 * reported before. The remaining props go to the rendered element.
 */
import { once } from 'es-toolkit';
import {
  type ElementType,
  type HTMLAttributes,
  type Ref,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { useLatestCallback } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';

type Handler = (entry: IntersectionObserverEntry) => void;

interface VisibilityObserverProps extends HTMLAttributes<HTMLElement>, IntersectionObserverInit {
  component?: ElementType;
  forwardRef?: Ref<HTMLElement | null>;
  onIntersect?: (entry: IntersectionObserverEntry, isIntersecting: boolean) => void;
  onVisible?: Handler;
  onVisibleOnce?: Handler;
  onHidden?: Handler;
  onHiddenOnce?: Handler;
}

/**
 * Shared by all instances, so a row of cards in an old browser sends this once per page load.
 */
const reportMissingObserver = once(() => getVexor().send('intersection_observer_not_supported'));

/** An element that tells when it comes into view and when it leaves. */
export function VisibilityObserver({
  component: Component = 'div',
  forwardRef,
  onIntersect,
  onVisible,
  onVisibleOnce,
  onHidden,
  onHiddenOnce,
  threshold,
  root,
  rootMargin,
  ...rest
}: VisibilityObserverProps) {
  const element = useRef<HTMLElement>(null);
  // Keeps the options of the first render. Later changes to these props have no effect, and a
  // fresh object on each render doesn't rebuild the observer.
  const [options] = useState({ threshold, root, rootMargin });
  // Holds the states already reported: true for visible, false for hidden.
  const reported = useRef(new Set<boolean>());
  useImperativeHandle<HTMLElement | null, HTMLElement | null>(forwardRef, () => element.current, []);

  const report = useLatestCallback(([entry]: IntersectionObserverEntry[]) => {
    if (!entry) return;
    const { width, height } = entry.intersectionRect;
    const isIntersecting = entry.isIntersecting ?? (width > 0 && height > 0);
    onIntersect?.(entry, isIntersecting);
    (isIntersecting ? onVisible : onHidden)?.(entry);
    // An observer also reports right after it starts, so an element that begins out of view
    // triggers onHiddenOnce without ever having been seen.
    if (!reported.current.has(isIntersecting)) (isIntersecting ? onVisibleOnce : onHiddenOnce)?.(entry);
    reported.current.add(isIntersecting);
  });

  useEffect(() => {
    if (typeof IntersectionObserver === 'undefined') return reportMissingObserver();
    const observer = new IntersectionObserver(report, options);
    if (element.current) observer.observe(element.current);
    return () => observer.disconnect();
  }, [report, options]);

  return <Component {...rest} ref={element} />;
}
