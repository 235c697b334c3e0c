export { arrow, autoPlacement, computePosition, flip, hide, offset, shift, size } from '@floating-ui/dom';
export { keepFloatingUpdated } from './keep-floating-updated';
