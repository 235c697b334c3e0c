import {
  cloneElement,
  Fragment,
  isValidElement,
  type ReactElement,
  type ReactNode,
  type Ref,
  useEffect,
  useRef,
} from 'react';
import { createOnceWarner } from '../element/create-once-warner';
import { useCombinedRef } from '../element/use-combined-ref';
import { mergeHandlerSets } from '../tappable/event-handlers';

interface PatchableProps {
  ref?: Ref<HTMLElement>;
  getRootRef?: Ref<HTMLElement>;
  [property: string]: unknown;
}

const FORWARD_REF = Symbol.for('react.forward_ref');
const warn = /*#__PURE__*/ createOnceWarner('usePatchChildrenRef');

/** Reaches the element of a child that somebody else made, and adds properties to it. */
export function usePatchChildrenRef(
  child: ReactNode,
  added: object = {},
  outsideRef?: Ref<HTMLElement>,
): ReactNode {
  const patchable = isPatchable(child) ? child : undefined;
  const field = patchable && takesRef(patchable.type) ? 'ref' : 'getRootRef';
  const element = useRef<HTMLElement>(null);
  const ownRef = useCombinedRef(element, outsideRef);
  const ref = useCombinedRef(ownRef, patchable?.props[field]);

  useEffect(() => {
    if (import.meta.env.DEV && patchable && !element.current) {
      warn(
        'Кажется, в children передан компонент, который не поддерживает свойство getRootRef. Мы не можем получить ссылку на корневой dom-элемент этого компонента',
        'error',
      );
    }
  });

  if (!patchable) return child;
  return cloneElement(patchable, { ...added, ...mergeHandlers(patchable.props, added), [field]: ref });
}

function isPatchable(child: ReactNode): child is ReactElement<PatchableProps> {
  return isValidElement(child) && child.type !== Fragment;
}

/** Elements of the page and components that forward a reference; the kit's own components name it `getRootRef`. */
function takesRef(type: unknown): boolean {
  if (typeof type === 'string') return true;
  return typeof type === 'object' && type !== null && '$$typeof' in type && type.$$typeof === FORWARD_REF;
}

/** Where both the child and the addition listen, both are heard. */
function mergeHandlers(own: PatchableProps, added: object): object {
  const shared = Object.entries(added).filter(
    ([name, value]) => typeof value === 'function' && typeof own[name] === 'function',
  );
  return mergeHandlerSets(
    Object.fromEntries(shared.map(([name]) => [name, own[name]])),
    Object.fromEntries(shared),
  );
}
