import type { ReactNode } from 'react';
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

export function AttachesList<Attach extends ShownAttach>({
  className,
  attaches,
  canRemove,
  canDownload,
  onAttachClick,
  onAttachRemoveClick,
  ...tile
}: AttachesListProps<Attach>) {
  return (
    <ul
      className={classNames(styles.list, className)}
      {...getTestIdProps(`attaches-list:${attaches.length}`)}
    >
      {attaches.map((attach) => (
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
      ))}
    </ul>
  );
}

export function FormFieldAttaches({ children }: { children: ReactNode }) {
  return <FormField icon={<Icon24Attach />}>{children}</FormField>;
}
