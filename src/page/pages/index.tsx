export { BundleIndexPage as default } from '../index-page/bundle-index-page';
