import { renderToStaticMarkup, renderToString } from 'react-dom/server.edge';
import { getHeadChildren, Head } from '@/config/head';
import { documentSettings } from '../../templates';
import { env, logError, type ServerSidePropsContext } from '../context';
import { type BundlesInfo, type PageResult, type ProjectConfig, render } from '../render';
import { renderFallbackDocument } from './error-pages';
import { getNonce, injectSecurityHtmlAttrs } from './security-attributes';
import type { ServerPage } from './server-module';

interface RenderOptions {
  bundles?: BundlesInfo;
  debugInfo: unknown[] | null;
  projectConfig: ProjectConfig;
}

export function renderPage(
  page: ServerPage,
  context: ServerSidePropsContext,
  result: PageResult,
  { bundles, debugInfo, projectConfig }: RenderOptions,
): string {
  const { nonce, error: nonceError } = getNonce(context, documentSettings.nonceMode);
  let html: string;
  try {
    html = render({
      ...drawPage(page, result),
      locale: context.locale,
      props: result,
      entries: bundles?.entries?.app ?? bundles?.entries?.main,
      chunks: bundles?.chunks,
      projectConfig,
      debugInfo,
      logs: nonceError ? [nonceError] : undefined,
    });
  } catch (error) {
    if (env.serverType === 'production') throw error;
    logError(error);
    html = renderFallbackDocument(error, bundles);
  }
  return projectConfig.isStaticHTMLMode ? html : injectSecurityHtmlAttrs(html, nonce);
}

function drawPage({ default: Page }: ServerPage, { props, notFound, redirect }: PageResult) {
  if (!props || notFound || redirect) return {};
  const body = renderToString(
    <>
      {/* A page without a head of its own must not get that of the last request. */}
      <Head />
      <Page {...props} />
    </>,
  );
  return { body, head: renderToStaticMarkup(getHeadChildren()) };
}
