import type { ReactNode } from 'react';
import type { ParvoIncomingMessage, ParvoServerResponse, ServerSidePropsContext } from '../context';
import type { PageProps, PageResult } from '../render';

export type PageComponent = (props: PageProps) => ReactNode;
export type ApiHandler = (req: ParvoIncomingMessage, resp: ParvoServerResponse) => void;

export interface ServerPage {
  default: PageComponent;
  getServerSideProps?: (context: ServerSidePropsContext) => PageResult;
}

/** An entry of the server's page map. How many arguments its default takes tells a page from an endpoint. */
export type ServerModule = ServerPage | { default?: ApiHandler };

export function isNextPage(module: ServerModule | undefined): module is ServerPage {
  return module?.default?.length === 1;
}

export function isNextAPIPage(module: ServerModule | undefined): module is { default: ApiHandler } {
  return module?.default?.length === 2;
}
