import type { render } from '@divkitframework/divkit/client';

type RenderOptions = Parameters<typeof render>[0];

// The package does not export these by name.
export type DivJson = RenderOptions['json'];
export type DivkitInstance = ReturnType<typeof render>;
export type WrappedError = Error & { level: string; additional?: Record<string, unknown> };
