/*
 * Offers each variant of a dimension as a class to draw with, or as false, so that markup can be
 * drawn before the size of the view is known. Context values and the platform become a yes, a no
 * or a null for each variant, which `variant` turns into a forced class, false or a media query
 * class.
 */
import { useMemo } from 'react';
import { useKitPlatform } from '../platform/kit-config';
import { useAdaptivityValues } from './adaptivity-context';
import { decideIsDesktop, type SizeType, ViewWidth } from './size-rules';
import './adaptivity.css';

/** False: draw nothing. Else draw with this class, which may still hide the element by a media query. */
type AdaptiveVariant = false | { className: string };

export interface AdaptivityClasses {
  sizeX: Record<'compact' | 'regular', AdaptiveVariant>;
  sizeY: Record<'compact' | 'regular', AdaptiveVariant>;
  viewWidth: Record<'tabletMinus' | 'tabletPlus', AdaptiveVariant>;
  deviceType: Record<'mobile' | 'desktop', AdaptiveVariant>;
}

export function useAdaptivityClasses(): AdaptivityClasses {
  const { sizeX, sizeY, viewWidth, viewHeight, hasPointer } = useAdaptivityValues();
  const platform = useKitPlatform();

  return useMemo(() => {
    // Null has to stay a third state: plain negation would turn it into true and force
    // `tabletMinus` though nothing is known.
    const isTabletPlus = viewWidth === undefined ? null : viewWidth >= ViewWidth.TABLET;
    const isDesktop = decideIsDesktop(viewWidth, viewHeight, hasPointer, platform);
    return {
      sizeX: sizeVariants('sizeX', sizeX),
      sizeY: sizeVariants('sizeY', sizeY),
      viewWidth: {
        tabletMinus: variant('viewWidth--tabletMinus', isTabletPlus === null ? null : !isTabletPlus),
        tabletPlus: variant('viewWidth--tabletPlus', isTabletPlus),
      },
      deviceType: {
        mobile: variant('deviceType--mobile', isDesktop === null ? null : !isDesktop),
        desktop: variant('deviceType--desktop', isDesktop),
      },
    };
  }, [sizeX, sizeY, viewWidth, viewHeight, hasPointer, platform]);
}

/**
 * For 'compact' the pair is a `-forced` class and false; for undefined both variants get their
 * `-mq` class.
 */
const sizeVariants = (dimension: 'sizeX' | 'sizeY', size: SizeType | undefined) => ({
  compact: variant(`${dimension}--compact`, size ? size === 'compact' : null),
  regular: variant(`${dimension}--regular`, size ? size === 'regular' : null),
});

/** `null`: nobody decided, so the style sheet does. */
function variant(name: string, isShown: boolean | null): AdaptiveVariant {
  // The strict comparison lets null through, and the truth test then sends it to `-mq`.
  return isShown !== false && { className: `kesto-${name}-${isShown ? 'forced' : 'mq'}` };
}
