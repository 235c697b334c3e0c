/*
 * Chooses the picture for an empty state by the present appearance. A constant decides between the
 * mascot and a plain drawing, and either goes to the image component with its size and two
 * sources.
 */
import type { ThemeAppearance } from '@/config';
import { BASE_STATIC_IMGS2_URL, MASCOT_EMPTY_STATE } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { useAppearance } from '@/ui/theme';
import styles from './empty-state-stub.module.css';
import { ImageWithFallback } from './image-with-fallback';
import { MASCOT_IMAGES, MascotVariant } from './mascot-images';
import { messages } from './messages';
import dark from './pictures/default-empty-dark.svg?no-inline';
import light from './pictures/default-empty-light.svg?no-inline';

/**
 * Both props matter only while the mascot is switched on.
 */
export interface EmptyStatePictureProps {
  mascotVariant?: MascotVariant;
  mascotImgOverrides?: Partial<Record<ThemeAppearance, string>>;
}

export function EmptyStatePicture({
  mascotVariant = MascotVariant.WITH_ROLLING_EYES,
  mascotImgOverrides,
}: EmptyStatePictureProps) {
  const appearance = useAppearance();
  // An override may cover one appearance only: with just a dark one given, the light theme still
  // gets the usual mascot of the variant.
  const mascot = mascotImgOverrides?.[appearance] ?? MASCOT_IMAGES[`mascot-${mascotVariant}-${appearance}`];
  // The mascot has one source for both uses, while the plain drawing has a hosted PNG and an
  // imported SVG.
  const picture = MASCOT_EMPTY_STATE
    ? { width: 360, height: 148, webSrc: mascot, nativeSrc: mascot }
    : {
        width: 310,
        height: 180,
        webSrc: `${BASE_STATIC_IMGS2_URL.replace(/\/$/, '')}/empty-stub/default-empty-${appearance}.png`,
        nativeSrc: { dark, light }[appearance],
      };
  return (
    <ImageWithFallback {...picture} alt={formatMessage(messages.pictureAlt)} className={styles.picture} />
  );
}
