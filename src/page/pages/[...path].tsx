// The native side serves the one document for every path; the calendar's own router reads the address.
export { BundleIndexPage as default } from '../index-page/bundle-index-page';
