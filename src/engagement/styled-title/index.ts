export { setupStyledTitle } from './setup-styled-title';
