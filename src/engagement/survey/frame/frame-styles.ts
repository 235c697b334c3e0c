/*
 * Builds the inline styles of the survey frame: the fixed card itself, and the displaced position
 * with its transition from which an animation can bring the card back.
 */
import type { FrameAnimation } from './frame-options';

type Styles = Partial<CSSStyleDeclaration>;

/** A card in the bottom left corner, unseen until its page says that it is ready. */
export function getCardStyles(isMobile = false): Styles {
  return {
    width: isMobile ? '100%' : '320px',
    height: '120px',
    border: 'none',
    display: 'block',
    position: 'fixed',
    zIndex: '500',
    bottom: '8px',
    left: '8px',
    borderRadius: 'var(--kesto--size_border_radius_promo--regular, 20px)',
    boxShadow: 'var(--kesto--elevation2, 0 4px 32px 0 rgba(0, 16, 61, 0.32))',
    visibility: 'hidden',
  };
}

export function getSlideStyles({
  direction = 'left',
  gap = '16px',
  duration = '0.25s',
}: FrameAnimation): Styles {
  // Percentages refer to the frame's own size. With a gap of 16px, a 320px card standing 8px from
  // the left edge moves by 336px, so its right side ends 8px outside the viewport.
  const offScreen = {
    left: `translateX(calc(-100% - ${gap}))`,
    right: `translateX(calc(100% + ${gap}))`,
    top: `translateY(calc(-100% - ${gap}))`,
    bottom: `translateY(calc(100% + ${gap}))`,
  };
  return { transition: `transform ${duration} ease 0s`, transform: offScreen[direction] };
}
