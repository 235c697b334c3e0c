/*
 * Draws the head of the index page on the server: resource hints, Open Graph data, icons, the
 * theme colour and inline styles. The props bring what was computed for the request, while the
 * components read the feature settings themselves. Parts whose props are missing are left out, so
 * the head can also be drawn with none of them. The logo's addresses and sizes travel to the style
 * sheets as CSS variables.
 */
import { setTrailingSlash, ssrFeatureAccessor, type ThemeInfo } from '@/config';
import { Head } from '@/config/head';
import type { getFaviconConfig, getLogoVariant } from '../../server-data/page-look';
import { escapeCss, pageStyles } from '../../templates';
import type { PageOptions } from '../render';

/** The kit's background, which is needed before its style sheet is there. */
const backgroundColors = { light: '#ffffff', dark: '#19191a' };
/**
 * Turns a side into the form that the `sizes` attribute and the file names share: 57 becomes
 * '57x57'.
 */
const appleIconSizes = [57, 60, 72, 76, 114, 120, 144, 152, 180].map((side) => `${side}x${side}`);
const iconSizes = ['32x32', '96x96', '16x16'];

type Favicons = ReturnType<typeof getFaviconConfig>;
type LogoInfo = ReturnType<typeof getLogoVariant>;

export interface IndexHeadProps {
  pageOptions?: PageOptions;
  themeInfo?: ThemeInfo;
  logoInfo?: LogoInfo;
  faviconsDefaultValues?: Favicons;
}

export function IndexHead({ pageOptions, themeInfo, logoInfo, faviconsDefaultValues }: IndexHeadProps) {
  const isTouch = ssrFeatureAccessor('IS_TOUCH_APP_SSR');
  // Without themeInfo the page counts as light.
  const theme = themeInfo?.isDarkTheme ? 'dark' : 'light';
  // These styles are written only together with the logo's, so a touch page or a page without
  // logoInfo does not get them even if it asks for a headline.
  const headlineStyles = pageOptions?.headline ? pageStyles.portalHeader : '';
  return (
    <Head>
      <ResourceHints />
      <OpenGraphMeta />
      {faviconsDefaultValues && <FaviconLinks {...faviconsDefaultValues} />}
      {!isTouch && <meta name="theme-color" content={backgroundColors[theme]} />}
      <InlineStyles />
      {!isTouch && logoInfo && (
        <Style id="__PH_STYLES__" css={getLogoStyles(logoInfo, theme) + headlineStyles} />
      )}
    </Head>
  );
}

/**
 * Exported because the packaged page uses these styles alone, without the rest of the head.
 */
export function InlineStyles() {
  const { CALENDAR_DEFAULT_COLOR, IS_TOUCH_APP_SSR } = ssrFeatureAccessor();
  return (
    <>
      <Style id="__inline-styles__" css={pageStyles.layout} />
      <Style id="__vars__" css={`:root{--color-default-calendar:${CALENDAR_DEFAULT_COLOR}}`} />
      {/* The offline bar writes its styles here. */}
      <Style id="__offline-identifier-styles__" css="" />
      {!IS_TOUCH_APP_SSR && <Style id="__web-desktop-styles__" css={pageStyles.webDesktop} />}
    </>
  );
}

/**
 * The inline styles of this head go through here, and so through escapeCss; a style element
 * written by hand would miss that step.
 */
function Style({ id, css }: { id: string; css: string }) {
  return <style id={id}>{escapeCss(css)}</style>;
}

function ResourceHints() {
  const { PRECONNECT_DOMAINS, DNS_PREFETCH_DOMAINS } = ssrFeatureAccessor();
  const toLinks = (rel: string, domains: readonly string[]) =>
    domains.map((domain) => (
      <link key={rel + domain} rel={rel} href={`https://${domain}`} crossOrigin="anonymous" />
    ));
  return [...toLinks('preconnect', PRECONNECT_DOMAINS), ...toLinks('dns-prefetch', DNS_PREFETCH_DOMAINS)];
}

function OpenGraphMeta() {
  const { IS_OPEN_GRAPH_ENABLED, BASE_STATIC_IMGS2_URL } = ssrFeatureAccessor();
  if (!IS_OPEN_GRAPH_ENABLED) return null;
  return (
    <>
      <meta
        property="og:image"
        content={`${setTrailingSlash(BASE_STATIC_IMGS2_URL, true)}open-graph/og-image.png`}
      />
      <meta property="og:image:width" content="1200" />
      <meta property="og:image:height" content="630" />
    </>
  );
}

function FaviconLinks({ ICON_PUBLIC_PATH, DATE, VERSION }: Favicons) {
  // Day and version are part of the address, so a change in either makes the browser fetch the
  // file anew instead of taking a cached one. With a path ending in 'icons/12' and version 2.1,
  // the manifest's address ends in 'icons/12/manifest.json?day=…&v=2.1', with DATE after `day=`.
  const toUrl = (file: string) => `${ICON_PUBLIC_PATH}/${file}?day=${DATE}&v=${VERSION}`;
  return (
    <>
      {appleIconSizes.map((size) => (
        <link
          key={size}
          rel="apple-touch-icon-precomposed"
          sizes={size}
          href={toUrl(`apple-icon-${size}.png`)}
        />
      ))}
      <link rel="icon" type="image/png" sizes="192x192" href={toUrl('android-icon-192x192.png')} />
      {iconSizes.map((size) => (
        <link key={size} rel="icon" type="image/png" sizes={size} href={toUrl(`favicon-${size}.png`)} />
      ))}
      <link rel="manifest" href={toUrl('manifest.json')} />
      <meta name="msapplication-TileImage" content={toUrl('ms-icon-144x144.png')} />
    </>
  );
}

/**
 * The logo values are inserted as they are, so they must already be complete CSS values such as
 * 'url(d)'.
 */
function getLogoStyles(logo: LogoInfo, theme: 'light' | 'dark'): string {
  const isDoodle = logo.variant === 'crossnav-doodle';
  // Both themes' logos are defined, and `--logo-url` points to one of them: for dark it is
  // 'var(--logo-dark-theme-url)'. As var() is resolved on the element that declares it, switching
  // the logo later means changing a variable on the root.
  const ofRoot = [
    `--logo-mascot-url:${logo.URL_MASCOT_LOGO}`,
    `--logo-light-theme-url:${logo.URL_LOGO_LIGHT}`,
    `--logo-dark-theme-url:${logo.URL_LOGO_DARK}`,
    `--logo-url:var(--logo-${theme}-theme-url)`,
    `--default-app-bg:${backgroundColors[theme]}`,
  ];
  // A doodle is 62px high and has no left margin; the usual logo is 30px high with a margin of
  // 12px.
  const ofBody = [
    `--ph-logo-margin-left:${isDoodle ? '0px' : '12px'}`,
    `--ph-logo-height:${isDoodle ? '62px' : '30px'}`,
  ];
  return `:root{${ofRoot.join(';')}}body{${ofBody.join(';')}}`;
}
