import { type FragmentPlace, fragmentPlaces } from '../../templates';

/** Gathers the markup that a server step wants at the open places of the document. */
export function createFragmentsCollector() {
  const fragments: { place: FragmentPlace; html: string }[] = [];
  const join = (wanted: FragmentPlace) =>
    fragments.flatMap(({ place, html }) => (place === wanted ? html : [])).join('\n');
  return {
    add: (place: FragmentPlace, html: string) => void fragments.push({ place, html }),
    toTemplateParams: () =>
      Object.fromEntries(
        fragmentPlaces.map((place) => [`fragmentsCollector${place}HtmlFragment`, join(place)]),
      ),
  };
}
