import { Head } from '@/config/head';
import { BundleIndexPage } from '../../index-page/bundle-index-page';
import { WebIndexPage } from '../../index-page/web-index-page';
import { signOnPageTemplate } from '../../templates';
import type { PageComponent } from '../pipeline';
import type { PageProps } from '../render';
import { IndexHead, type IndexHeadProps, InlineStyles } from './index-head';

/* The pages as the server draws them: with their heads, of which the page's bundles need to know nothing. */

export function BundlePage(_props: PageProps) {
  return (
    <>
      <Head>
        <InlineStyles />
      </Head>
      <BundleIndexPage />
    </>
  );
}

export function WebPage(props: PageProps & IndexHeadProps) {
  return (
    <>
      <IndexHead {...props} />
      <WebIndexPage {...props} />
    </>
  );
}

/** The document that signs a user in has no page in it. */
export function withoutSignOnTemplate(Page: PageComponent): PageComponent {
  return (props) => (props.pageOptions?.pageTemplate === signOnPageTemplate ? null : <Page {...props} />);
}
