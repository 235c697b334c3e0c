import { Component, type ErrorInfo, type ReactNode } from 'react';
import { bookingQueryClient } from '../api/booking-query-client';
import type { BoundaryProps } from './planner-props';

interface BoundaryState {
  caught: { error: unknown } | null;
  componentStack: string;
}

/** A failure that stays in the cache would be thrown again at once, without a new request. */
function forgetFailedQueries(): void {
  bookingQueryClient.removeQueries({ type: 'inactive', predicate: ({ state }) => state.status === 'error' });
}

export class BookingErrorBoundary extends Component<BoundaryProps & { children: ReactNode }, BoundaryState> {
  override state: BoundaryState = { caught: null, componentStack: '' };

  private stopWaiting: (() => void) | undefined;

  static getDerivedStateFromError(error: unknown): Partial<BoundaryState> {
    return { caught: { error } };
  }

  override componentDidCatch(error: unknown, info: ErrorInfo): void {
    const componentStack = info.componentStack ?? '';
    this.props.onError?.(error, componentStack);
    this.setState({ componentStack });
    this.waitForAnswer(error);
  }

  /** A request that has failed is made again by itself, and with its answer there is a planner to draw. */
  private waitForAnswer(error: unknown): void {
    const cache = bookingQueryClient.getQueryCache();
    const failed = cache.getAll().find(({ state }) => state.error === error);
    this.stopWaiting?.();
    this.stopWaiting = cache.subscribe(({ query }) => {
      if (query === failed && failed.state.status === 'success') this.resetError();
    });
  }

  /** The next planner asks anew as well. */
  override componentWillUnmount(): void {
    this.stopWaiting?.();
    if (this.state.caught) forgetFailedQueries();
  }

  private readonly resetError = (): void => {
    this.stopWaiting?.();
    forgetFailedQueries();
    this.setState({ caught: null, componentStack: '' });
  };

  override render(): ReactNode {
    const { caught, componentStack } = this.state;
    const { fallback, children } = this.props;
    if (!caught) return children;
    if (typeof fallback !== 'function') return fallback;
    return fallback({ ...caught, componentStack, resetError: this.resetError });
  }
}
