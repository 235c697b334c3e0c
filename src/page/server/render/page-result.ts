import type { PageTemplate } from '../../templates';
import type { ChunkSelector } from './page-files';
import type { Fonts } from './project-config';

/** What a page asks of the document around it. */
export interface PageOptions {
  headline?: boolean | 'hidden';
  portalHeader?: boolean;
  footer?: boolean;
  backgroundColor?: string;
  bodyClassList?: string[];
  htmlClassList?: string[];
  metaViewport?: string;
  fonts?: Fonts;
  preloadableChunkNames?: ChunkSelector[];
  pageTemplate?: PageTemplate;
  pageTemplateExtraParams?: object;
  lockGetOwnPropertyDescriptorDisabled?: boolean;
}

export interface PageProps extends Record<string, unknown> {
  pageOptions?: PageOptions;
}

export interface Redirect {
  destination: string;
  permanent?: boolean;
  /** Under which name and project the redirect is counted. */
  metric?: string;
  vexorProject?: string;
}

/** What the server step of a page answers. */
export interface PageResult {
  props?: PageProps;
  redirect?: string | Redirect;
  notFound?: boolean;
}
