export { avatarUrlBuilder } from './avatar-url-builder';
