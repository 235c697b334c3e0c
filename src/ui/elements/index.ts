export { readCssVariableInt } from './css-variables';
export { EmptyStatePicture } from './empty-state-picture';
export { EmptyStateStub } from './empty-state-stub';
/** @public */
export { getEventShareText } from './event-share-text';
export { ImageWithFallback } from './image-with-fallback';
export { MASCOT_IMAGES, MascotVariant } from './mascot-images';
export { PageSkeleton } from './page-skeleton';
export { SecondaryButton } from './secondary-button';
export { SkeletonList, SkeletonRow } from './skeleton-rows';
export {
  AppFootnote,
  AppHeadline,
  AppSubhead,
  AppText,
  AppTitle,
} from './typography';
