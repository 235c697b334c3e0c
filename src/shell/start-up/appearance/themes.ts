/* A chunk of its own: only pages that offer themes need the theme model. */
export { initThemes } from '@/ui/theme';
