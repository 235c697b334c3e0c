/*
 * Shows what lies directly under the selected category. Chapters are unfolded in place, and since
 * `Children` and `Category` call each other, chapters within chapters unfold to any depth. Folders
 * stay closed: a click reports the choice and passes the folder's path to `goToCategory`, and the
 * view changes when the selected category in the store does. Chapters and folders carry their
 * joined path as element id, which is what an anchor in the address can scroll to.
 */
import { useGlobalStateSelector } from '@/foundation/state/react';
import { breakLongWords, CellButton, classNames, Headline } from '@/kit';
import { Icon24ChevronRight, Icon24Folder } from '@/kit/icons';
import { getVexor } from '@/telemetry/radar';
import { AppSubhead, ImageWithFallback } from '@/ui/elements';
import { getTestIdProps } from '@/ui/test-attributes';
import { DEFAULT_PUBLIC_CALENDAR_ICON } from './build-catalog-tree';
import styles from './catalog.module.css';
import { type CatalogNode, CatalogNodeType, joinCatalogPath } from './catalog-node';
import { PublicCalendars } from './public-calendars';
import { getCatalogSource, selectCurrentCategory } from './public-calendars-state';
import { PUBLIC_CALENDARS_TEST_IDS as TEST_IDS } from './test-ids';

interface NodeProps {
  node: CatalogNode;
  goToCategory: (path: readonly string[]) => void;
}

export function PublicCategories({
  goToCategory,
  noBackground = false,
}: Pick<NodeProps, 'goToCategory'> & { noBackground?: boolean }) {
  const { category } = useGlobalStateSelector(selectCurrentCategory);
  // One chapter among the children is enough to leave the card off: two folders share a card, a
  // folder beside a chapter does not get one.
  const hasOnlyFolders = Object.values(category.children).every(
    ({ type }) => type === CatalogNodeType.FOLDER,
  );

  return (
    <div
      className={classNames(!noBackground && hasOnlyFolders && styles.card)}
      {...getTestIdProps(TEST_IDS.CATEGORIES_WRAPPER)}
    >
      <Children node={category} goToCategory={goToCategory} />
    </div>
  );
}

/**
 * Draws subfolders and chapters only. Calendars held by the node itself are left to the caller, as
 * `Category` does below.
 */
function Children({ node, goToCategory }: NodeProps) {
  return Object.entries(node.children).map(([name, child]) => {
    if (child.type === CatalogNodeType.CHAPTER)
      return <Category key={name} node={child} goToCategory={goToCategory} />;
    // A child of some other type yields `false`, which React renders as nothing.
    return (
      child.type === CatalogNodeType.FOLDER && <Folder key={name} node={child} goToCategory={goToCategory} />
    );
  });
}

/** A chapter shows all that it holds at once. */
function Category({ node, goToCategory }: NodeProps) {
  // Without data there is no name for the heading, so the chapter is left out together with
  // everything beneath it.
  if (!node.data) return null;
  return (
    <section id={joinCatalogPath(node.path)}>
      <AppSubhead secondary weight="2" Component="h2" className={styles.chapterName}>
        {node.data.name}
      </AppSubhead>
      <Children node={node} goToCategory={goToCategory} />
      {node.data.calendars && <PublicCalendars node={node} noBackground />}
    </section>
  );
}

function Folder({ node, goToCategory }: NodeProps) {
  if (!node.data) return null;
  const { name, iconUrl } = node.data;

  // The event goes out before the move, while this folder is still on the screen.
  const open = () => {
    getVexor().send('calendar_select_category', {
      dwh: { source: getCatalogSource(), calendar_category: name },
    });
    goToCategory(node.path);
  };

  return (
    <CellButton
      id={joinCatalogPath(node.path)}
      before={iconUrl ? <FolderIcon url={iconUrl} name={name} /> : <Icon24Folder />}
      after={<Icon24ChevronRight className={styles.arrow} />}
      onClick={open}
      {...getTestIdProps(TEST_IDS.CATEGORY_CONTAINER)}
    >
      {iconUrl ? (
        <Headline weight="2" Component="span" {...getTestIdProps(TEST_IDS.CATEGORY_TITLE)}>
          {breakLongWords(name)}
        </Headline>
      ) : (
        name
      )}
    </CellButton>
  );
}

/**
 * Falls back in two steps: if the folder's own image fails, the default calendar icon is tried,
 * and if that fails too, nothing is drawn. The default is only mounted when it is needed.
 */
function FolderIcon({ url, name }: { url: string; name: string }) {
  const star = (
    <ImageWithFallback
      webSrc={DEFAULT_PUBLIC_CALENDAR_ICON}
      alt={name}
      className={styles.icon}
      errorFallback={null}
    />
  );
  return <ImageWithFallback webSrc={url} nativeSrc={url} className={styles.icon} errorFallback={star} />;
}
