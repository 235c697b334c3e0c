import { Fragment, type PropsWithChildren, useState } from 'react';
import { useVisit } from '@/navigation';

/** For a page that reads its address once, when it opens: from one event to the next it begins afresh. */
export function PagePerVisit({ children }: PropsWithChildren) {
  const visit = useVisit();
  const [drawn, setDrawn] = useState({ visit, count: 0 });
  if (drawn.visit !== visit) setDrawn({ visit, count: drawn.count + 1 });
  return <Fragment key={drawn.count}>{children}</Fragment>;
}
