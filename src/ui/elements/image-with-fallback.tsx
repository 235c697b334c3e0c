import { type ComponentProps, memo, type ReactNode, useState } from 'react';
import { getAppSource, isBundleOrSuperapp } from '@/config';
import { SW_SCRIPT_CROSS_ORIGIN } from '@/config/constants';

export interface ImageWithFallbackProps extends Omit<ComponentProps<'img'>, 'src'> {
  webSrc?: string;
  /** Packaged with the page, so it needs no network. */
  nativeSrc?: string;
  /** Takes the picture's place for good once it has failed to load. */
  errorFallback?: ReactNode;
}

export const ImageWithFallback = memo(function ImageWithFallback({
  webSrc,
  nativeSrc,
  errorFallback,
  alt = '',
  onError,
  ...rest
}: ImageWithFallbackProps) {
  const [hasFailed, setHasFailed] = useState(false);
  if (hasFailed && errorFallback !== undefined) return errorFallback;

  return (
    <img
      src={(isBundleOrSuperapp(getAppSource()) && nativeSrc) || webSrc || undefined}
      alt={alt}
      crossOrigin={SW_SCRIPT_CROSS_ORIGIN}
      {...rest}
      onError={(event) => {
        setHasFailed(true);
        onError?.(event);
      }}
    />
  );
});
