/*
 * Draws an event's files as tiles, in parts of FILES_IN_PART, so that a long list costs little at
 * first. The first part is drawn at once; a later one holds an empty space of the same height
 * until an IntersectionObserver sees its marker, and then stays drawn. The list hands its handlers
 * and flags on to the tiles and keeps no state about the files.
 */
import { chunk } from 'es-toolkit';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { FormField } from '@/components/controls';
import { classNames } from '@/kit';
import { Icon24Attach } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import type { ShownAttach } from '../files/attach-entry';
import { type AttachHandler, FileAttach } from './file-attach';
import styles from './tiles.module.css';

interface AttachesListProps<Attach> {
  className?: string;
  attaches: readonly Attach[];
  canRemove?: boolean;
  canDownload?: boolean;
  onAttachClick: AttachHandler<Attach>;
  onAttachRemoveClick?: AttachHandler<Attach>;
  onAttachDownload: AttachHandler<Attach>;
  withTooltip?: boolean;
  disabled?: boolean;
}

/** One event may have a thousand files, which would hold its form for seconds. */
const FILES_IN_PART = 20;

interface ListPartProps {
  count: number;
  isFirst: boolean;
  renderTiles: () => ReactNode;
}

/** Draws its tiles once they are near the screen, and keeps their place until then. */
function ListPart({ count, isFirst, renderTiles }: ListPartProps) {
  const [isDrawn, setIsDrawn] = useState(isFirst);
  const nearness = useRef<HTMLLIElement>(null);
  useEffect(() => {
    // A part drawn from the start has no marker to watch.
    if (!nearness.current) return;
    const observer = new IntersectionObserver((entries) => {
      if (entries.some(({ isIntersecting }) => isIntersecting)) setIsDrawn(true);
    });
    observer.observe(nearness.current);
    return () => observer.disconnect();
  }, []);
  // Tiles are built only here, so an undrawn part costs a single list item.
  if (isDrawn) return <ul className={styles.part}>{renderTiles()}</ul>;
  // 45 files make parts of 20, 20 and 5, so the last one keeps the height of 5 tiles. Without it
  // the waiting parts would shrink together and come into view at the same time.
  return (
    <ul className={styles.part} style={{ height: `calc(${count} * var(--tile-height))` }}>
      <li ref={nearness} className={styles.nearness} />
    </ul>
  );
}

/**
 * What is not taken out by name, that is onAttachDownload, withTooltip and disabled, goes to each
 * tile unchanged; className is taken out because it belongs to the list.
 */
export function AttachesList<Attach extends ShownAttach>({
  className,
  attaches,
  canRemove,
  canDownload,
  onAttachClick,
  onAttachRemoveClick,
  ...tile
}: AttachesListProps<Attach>) {
  // With the id as key, a tile's busy state stays with its file when a neighbour in the same part
  // is removed.
  const renderTile = (attach: Attach) => (
    <li key={attach.id}>
      <FileAttach
        {...tile}
        attach={attach}
        isRemovable={canRemove}
        isDownloadable={canDownload}
        onClick={onAttachClick}
        onRemoveClick={onAttachRemoveClick}
      />
    </li>
  );
  return (
    <div
      className={classNames(styles.list, className)}
      {...getTestIdProps(`attaches-list:${attaches.length}`)}
    >
      {chunk(attaches, FILES_IN_PART).map((part, index) => (
        <ListPart
          // biome-ignore lint/suspicious/noArrayIndexKey: a part is its place in the list.
          key={index}
          count={part.length}
          isFirst={index === 0}
          renderTiles={() => part.map(renderTile)}
        />
      ))}
    </div>
  );
}

export function FormFieldAttaches({ children }: { children: ReactNode }) {
  return <FormField icon={<Icon24Attach />}>{children}</FormField>;
}
