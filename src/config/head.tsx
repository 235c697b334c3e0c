import { Fragment, type ReactElement, type ReactNode } from 'react';

let headChildren: ReactNode = null;

/** Renders nothing where it stands: the page server writes its children into the document's head. */
export function Head({ children }: { children?: ReactNode }): null {
  headChildren = children;
  return null;
}

/** What the `Head` that was rendered last holds. */
export function getHeadChildren(): ReactElement {
  return <Fragment>{headChildren}</Fragment>;
}
