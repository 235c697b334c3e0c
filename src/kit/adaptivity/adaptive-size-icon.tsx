/*
 * Draws the compact icon, the regular one or both, depending on which sizes useAdaptivityClasses
 * offers, and gives each the class name that comes with its size.
 */
import type { ComponentType } from 'react';
import { useAdaptivityClasses } from './use-adaptivity-classes';

export interface AdaptiveSizeIconProps {
  IconCompact: ComponentType<{ className?: string }>;
  IconRegular: ComponentType<{ className?: string }>;
}

export function AdaptiveSizeIcon({ IconCompact, IconRegular }: AdaptiveSizeIconProps) {
  const { compact, regular } = useAdaptivityClasses().sizeY;
  return (
    <>
      {compact && <IconCompact className={compact.className} />}
      {regular && <IconRegular className={regular.className} />}
    </>
  );
}
