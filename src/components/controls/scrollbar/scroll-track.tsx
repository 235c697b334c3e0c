/*
 * Draws the track of one axis and keeps its thumb in step with a native scrolling element.
 * Scrolling and resizing call placeThumb, which writes to the thumb's style directly, without a
 * React render. Dragging goes the other way: it changes the element's offset, and the scroll event
 * that follows moves the thumb.
 */
import { type HTMLAttributes, type PointerEvent, type RefObject, useEffect, useRef } from 'react';
import { listen } from '@/foundation/functions';
import { classNames } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './custom-scrollbar.module.css';

/**
 * The property names of each axis, so that the same arithmetic serves both.
 */
const AXES = {
  x: {
    offset: 'scrollLeft',
    view: 'clientWidth',
    content: 'scrollWidth',
    size: 'width',
    move: 'translateX',
    movement: 'movementX',
  },
  y: {
    offset: 'scrollTop',
    view: 'clientHeight',
    content: 'scrollHeight',
    size: 'height',
    move: 'translateY',
    movement: 'movementY',
  },
} as const;

type Axis = keyof typeof AXES;

const SMALLEST_THUMB_PX = 24;

interface ScrollTrackProps extends HTMLAttributes<HTMLDivElement> {
  axis: Axis;
  scroller: RefObject<HTMLElement | null>;
  isFaded: boolean;
}

export function ScrollTrack({ axis, scroller, isFaded, className, style, ...rest }: ScrollTrackProps) {
  const thumb = useRef<HTMLDivElement>(null);

  useEffect(() => {
    const box = scroller.current;
    if (!box) return;
    const update = () => thumb.current && placeThumb(thumb.current, box, axis);
    const observer = new ResizeObserver(update);
    // The children are observed as well, because content can grow while the box keeps its size.
    // Observing also reports once at the start, which gives the thumb, rendered hidden, its first
    // placing.
    for (const element of [box, ...Array.from(box.children)]) observer.observe(element);
    const stopListening = listen(box, 'scroll', update, { passive: true });
    return () => {
      observer.disconnect();
      stopListening();
    };
  }, [scroller, axis]);

  const drag = (event: PointerEvent) => {
    const box = scroller.current;
    // Moves arrive on mere hovering, too. Only a press captures the pointer, and the browser
    // releases it when the press ends.
    if (!box || !event.currentTarget.hasPointerCapture(event.pointerId)) return;
    const { offset, view, content, movement } = AXES[axis];
    // A pixel of the track stands for content / view pixels: with a view of 200 and content of
    // 1000, dragging by 10 scrolls by 50.
    box[offset] += (event[movement] * box[content]) / box[view];
  };

  return (
    <div
      {...getTestIdProps(`custom-scrollbar-track-${axis}`)}
      {...rest}
      aria-hidden="true"
      className={classNames(axis === 'x' ? styles.trackX : styles.trackY, className)}
      style={{ opacity: isFaded ? 0 : 1, ...style }}
    >
      <div
        ref={thumb}
        hidden
        className={styles.thumb}
        onPointerDown={(event) => event.currentTarget.setPointerCapture(event.pointerId)}
        onPointerMove={drag}
      />
    </div>
  );
}

/**
 * With a view of 200, content of 1000 and an offset of 400, the thumb is 40 px long and is moved
 * by 400 / 800 of the remaining 160 px, so by 80.
 */
function placeThumb(thumb: HTMLElement, box: HTMLElement, axis: Axis): void {
  const names = AXES[axis];
  const view = box[names.view];
  const content = box[names.content];
  const offset = box[names.offset];
  thumb.hidden = content <= view;
  // From here on the content is larger than the view, so content - view below cannot be zero.
  if (thumb.hidden) return;

  const size = Math.max(SMALLEST_THUMB_PX, (view * view) / content);
  thumb.style[names.size] = `${size}px`;
  thumb.style.transform = `${names.move}(${(offset / (content - view)) * (view - size)}px)`;
}
