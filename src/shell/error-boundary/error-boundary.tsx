import { Component, type ComponentType, type ErrorInfo, type PropsWithChildren, type ReactNode } from 'react';
import { discardPersistedCache } from '@/client/graphql';
import { CoreError } from '@/foundation/errors';
import { canReload, coreLoggerDispatchRenderError } from '@/foundation/page';
import { ChunkLoadError } from '@/shell/lazy';
import { MailCoreBridge } from '@/storage/bridge';
import { AppLogger } from '@/telemetry/logger';
import { setSidebarOpen } from '@/ui/state';
import { ErrorBoundaryFallback, type FallbackProps } from './error-boundary-fallback';

interface ErrorBoundaryProps extends PropsWithChildren {
  fallback: ComponentType<FallbackProps> | ReactNode;
  /** What the children draw. Another one is tried anew. */
  subject?: unknown;
  onCaught?: (cause: unknown) => void;
}

interface ErrorBoundaryState {
  hasError: boolean;
  error?: unknown;
}

const logLine = '[ErrorBoundary#componentDidCatch] react error';

/** Shows its fallback in place of children that could not be drawn. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, ErrorBoundaryState> {
  override state: ErrorBoundaryState = { hasError: false };

  static getDerivedStateFromError(error: unknown): ErrorBoundaryState {
    return { hasError: true, error };
  }

  override componentDidCatch(cause: unknown, errorInfo: ErrorInfo): void {
    const error = CoreError.cast(cause, new CoreError(logLine, { cause, detail: errorInfo }));
    AppLogger.get().error(logLine, { error, issueKey: 'react', errorInfo });
    coreLoggerDispatchRenderError(error, errorInfo);
    this.props.onCaught?.(cause);
  }

  override componentDidUpdate({ subject }: ErrorBoundaryProps): void {
    if (this.state.hasError && subject !== this.props.subject) this.setState({ hasError: false });
  }

  private readonly resetError = async (): Promise<void> => {
    // A release may have replaced the code, and only a new document names the new one.
    const isCodeMissing = this.state.error instanceof ChunkLoadError && navigator.onLine;
    if (isCodeMissing && (await canReload())) window.location.reload();
    else this.setState({ hasError: false, error: undefined });
  };

  override render(): ReactNode {
    const { fallback: Fallback, children } = this.props;
    if (!this.state.hasError) return children;
    return typeof Fallback === 'function' ? <Fallback resetError={this.resetError} /> : Fallback;
  }
}

function clearUpAfterPage(cause: unknown): void {
  MailCoreBridge.get().hideSpinner();
  // Left open, it would take the next "back" unseen, and cover the calendar that is opened anew.
  setSidebarOpen(false);
  // Stored events of a wrong shape would fail every start from now on.
  if (!(cause instanceof ChunkLoadError)) void discardPersistedCache();
}

export function DefaultErrorBoundary({ children }: PropsWithChildren) {
  return (
    <ErrorBoundary fallback={ErrorBoundaryFallback} onCaught={clearUpAfterPage}>
      {children}
    </ErrorBoundary>
  );
}
