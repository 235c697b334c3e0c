import { useEffect, useInsertionEffect, useState } from 'react';
import { IS_IFRAME_IN_SILVANO } from '@/config/constants';
import { listen } from '@/foundation/functions';
import { getVexor } from '@/telemetry/radar';
import { INITIAL_VIEWPORT_HEIGHT } from './initial-viewport-height';

const fullHeight = '100vh';
const pendingClass = 'visualViewportHandlePending';

let isZeroHeightReported = false;

/** Keeps the app as high as what can be seen of the page, which is less while the keyboard is up. */
export function useVisualViewport(): string {
  const [measured, setMeasured] = useState(
    INITIAL_VIEWPORT_HEIGHT ? `${INITIAL_VIEWPORT_HEIGHT}px` : fullHeight,
  );
  useEffect(() => {
    const viewport = window.visualViewport;
    return viewport && !IS_IFRAME_IN_SILVANO ? followViewport(viewport, setMeasured) : undefined;
  }, []);

  // A web view that is not on the screen yet has no height.
  const isZero = measured === '0px';
  useEffect(() => {
    if (!isZero || isZeroHeightReported) return;
    isZeroHeightReported = true;
    getVexor().send('zero_app_height');
  }, [isZero]);

  const height = IS_IFRAME_IN_SILVANO || isZero ? fullHeight : measured;
  // Before any screen measures itself, or its styles would be worked out twice.
  useInsertionEffect(() => {
    const app = document.querySelector<HTMLElement>('.application-mail');
    app?.style.setProperty('height', height);
    app?.style.setProperty('--touch-app-height', height);
    // The apology screen follows no viewport.
    return () => void app?.style.removeProperty('height');
  }, [height]);
  return height;
}

function followViewport(viewport: VisualViewport, onHeight: (height: string) => void): () => void {
  const { classList } = document.documentElement;
  let frame: number | undefined;
  // Somebody who zooms in wants to see less of the page, not a smaller page.
  const isZoomedIn = () => viewport.scale > 1;

  function measure(): void {
    publishGeometry(viewport);
    onHeight(`${viewport.height + viewport.offsetTop}px`);
    frame = undefined;
    classList.remove(pendingClass);
  }

  function update(): void {
    if (frame !== undefined || isZoomedIn()) return;
    classList.add(pendingClass);
    frame = requestAnimationFrame(measure);
  }

  update();
  const stopListening = listen(viewport, ['resize', 'scroll'], update);
  return () => {
    stopListening();
    if (frame !== undefined) cancelAnimationFrame(frame);
    classList.remove(pendingClass);
  };
}

export function publishGeometry({ height, offsetTop, offsetLeft, scale }: VisualViewport): void {
  const { style } = document.documentElement;
  style.setProperty('--visual-viewport_height', `${height}px`);
  style.setProperty('--visual-viewport_offsetTop', `${Math.round(offsetTop)}px`);
  style.setProperty('--visual-viewport_scale', String(scale));
  style.setProperty('--visual-viewport_offsetLeft', `${Math.round(offsetLeft)}px`);
}
