/*
 * Draws the pictures of a congratulation: a decorative pair at the sides and the hero with its
 * portrait, name and second line. Both components read the appearance of the theme and put it into
 * the file names, so a change of theme asks for other files. Static pictures get their address
 * from `getPictureUrl`; a person without a picture gets a letter avatar built from the name.
 */
import { useState } from 'react';
import { setTrailingSlash, type ThemeAppearance } from '@/config';
import { AVATAR_PLACEHOLDER_DOMAIN, BASE_STATIC_IMGS2_URL } from '@/config/constants';
import { classNames, Avatar as KitAvatar } from '@/kit';
import { Icon24Gift } from '@/kit/icons';
import { avatarUrlBuilder } from '@/ui/avatars';
import { AppText, AppTitle, ImageWithFallback } from '@/ui/elements';
import { useAppearance } from '@/ui/theme';
import { CongratulationKind } from './congratulation-vocabulary';
import styles from './congratulations.module.css';

const LETTER_AVATAR_SIZE_PX = 100;
/**
 * The comparison is strict: a portrait of exactly 100 px does not get the large style.
 */
const LARGE_FROM_PX = 100;
const CENTER_PICTURE_RATIO = 0.6;

/**
 * Keyed by kind, so a kind added to the type does not compile until its pictures are named here.
 */
const SIDE_PICTURES: Record<CongratulationKind, (appearance: ThemeAppearance) => string[]> = {
  default: (appearance) => [`left_${appearance}.png`, `right_${appearance}.png`],
  birthday: (appearance) => [`star_${appearance}_2x.png`, `pipe_${appearance}_2x.png`],
  newYear: (appearance) => [`snowflake_left_${appearance}_2x.png`, `snowflake_right_${appearance}_2x.png`],
};

/**
 * Nothing is put between base and path, so a path has to begin with its own slash, `avatarSrc`
 * included.
 */
const getPictureUrl = (path: string) => setTrailingSlash(BASE_STATIC_IMGS2_URL, false) + path;

/**
 * Destructuring walks the string by code points, so a name that starts with an emoji yields a
 * whole character, where `name[0]` would give half of a surrogate pair. An empty name leaves
 * nothing before the "@".
 */
function getLetterAvatarUrl(name: string): string {
  const [letter = ''] = name;
  return avatarUrlBuilder.getUrl(`${letter}@${AVATAR_PLACEHOLDER_DOMAIN}`, LETTER_AVATAR_SIZE_PX);
}

/** A picture at each side, or none: one alone would look lopsided. */
export function BackgroundImagesMap({ type }: { type: CongratulationKind }) {
  const appearance = useAppearance();
  // One flag serves both pictures: the first error removes the pair, which stays away until the
  // component mounts anew.
  const [hasFailed, setHasFailed] = useState(false);
  if (hasFailed) return null;

  return (
    <div className={styles.sides} aria-hidden>
      {SIDE_PICTURES[type](appearance).map((file) => (
        <ImageWithFallback
          key={file}
          webSrc={getPictureUrl(`/congratulations/${type}/${file}`)}
          className={styles.side}
          onError={() => setHasFailed(true)}
        />
      ))}
    </div>
  );
}

interface AvatarProps {
  id: CongratulationKind;
  name: string;
  subName: string;
  avatarSrc?: string;
  size: number;
}

/**
 * The default kind has a wide picture: a `size` of 100 gives 100 by 60 px. The other kinds have an
 * avatar, from `avatarSrc` if it is a non-empty string, else from the name. Its `alt` is empty
 * because the name stands as a title right below.
 */
export function Avatar({ id, name, subName, avatarSrc, size }: AvatarProps) {
  const appearance = useAppearance();

  return (
    <div className={classNames(styles.hero, size > LARGE_FROM_PX && styles.large)}>
      <div className={styles.portrait}>
        {id === CongratulationKind.Default ? (
          <ImageWithFallback
            webSrc={getPictureUrl(`/congratulations/default/center_${appearance}.png`)}
            width={size}
            height={Math.round(size * CENTER_PICTURE_RATIO)}
            errorFallback={null}
          />
        ) : (
          <KitAvatar
            size={size}
            src={avatarSrc ? getPictureUrl(avatarSrc) : getLetterAvatarUrl(name)}
            alt=""
            fallbackIcon={<Icon24Gift />}
          />
        )}
      </div>
      <AppTitle primary level="1" Component="h2">
        {name}
      </AppTitle>
      <AppText secondary>{subName}</AppText>
    </div>
  );
}
