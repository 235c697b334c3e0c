export { DefaultErrorBoundary, ErrorBoundary } from './error-boundary';
export { ErrorBoundaryFallback } from './error-boundary-fallback';
