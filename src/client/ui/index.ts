export { readCssVariable, readCssVariableInt } from './css-variables';
export { EmptyStatePicture } from './empty-state-picture';
export { EmptyStateStub, type EmptyStateStubProps } from './empty-state-stub';
export { getEventShareText } from './event-share-text';
export { ImageWithFallback, type ImageWithFallbackProps } from './image-with-fallback';
export { MASCOT_IMAGES, MascotVariant } from './mascot-images';
export { SkeletonList, type SkeletonListProps, SkeletonRow, type SkeletonRowProps } from './skeleton-rows';
export {
  AppCaption,
  AppFootnote,
  AppHeadline,
  AppParagraph,
  AppSubhead,
  AppText,
  AppTitle,
} from './typography';
