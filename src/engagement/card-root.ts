import { isFormPage, pageChanges } from '@/navigation';

/**
 * Where the cards stand that float over the pages. Over a form they would lie on its fields and buttons: one that has
 * come before is only put out of sight, with what has been typed into it.
 */
export function createCardRoot(): HTMLElement {
  const root = document.createElement('div');
  const follow = () => {
    root.hidden = isFormPage();
  };
  pageChanges.subscribe(follow);
  follow();
  document.body.append(root);
  return root;
}
