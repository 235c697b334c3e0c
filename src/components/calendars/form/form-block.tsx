/*
 * Gives the blocks of the form one frame: a heading with room for a control, then a description
 * and the content. SwitchBlock is that frame with the control filled by a switch. Neither keeps
 * state, so the switch follows checked from the parent.
 */
import type { ChangeEvent, ReactNode } from 'react';
import { Switch, Title } from '@/kit';
import { AppSubhead } from '@/ui/elements';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './calendar-form.module.css';

interface FormBlockProps {
  /**
   * Also the accessible name of the section and, in SwitchBlock, of the switch, so it has to make
   * sense when read alone.
   */
  title: string;
  description?: string;
  titleTestId?: string;
  descriptionTestId?: string;
  /** Stands beside the title. */
  control?: ReactNode;
  children?: ReactNode;
}

export function FormBlock({
  title,
  description,
  titleTestId,
  descriptionTestId,
  control,
  children,
}: FormBlockProps) {
  return (
    <section aria-label={title} className={styles.block}>
      <div className={styles.heading}>
        <Title level="3" weight="2" Component="h2" {...getTestIdProps(titleTestId)}>
          {title}
        </Title>
        {control}
      </div>
      {description && (
        <AppSubhead secondary Component="p" {...getTestIdProps(descriptionTestId)}>
          {description}
        </AppSubhead>
      )}
      {children}
    </section>
  );
}

interface SwitchBlockProps extends Omit<FormBlockProps, 'control'> {
  checked: boolean;
  disabled?: boolean;
  /** The switch's state is appended. */
  switchTestId: string;
  onChange: (event: ChangeEvent<HTMLInputElement>) => void;
}

export function SwitchBlock({ checked, disabled, switchTestId, onChange, ...block }: SwitchBlockProps) {
  // The test id changes with the state: 'clnd-sharing' becomes 'clnd-sharing:true' when on and
  // 'clnd-sharing:false' when off.
  const control = (
    <div className={styles.switch} {...getTestIdProps(`${switchTestId}:${checked}`)}>
      <Switch aria-label={block.title} checked={checked} disabled={disabled} onChange={onChange} />
    </div>
  );
  return <FormBlock {...block} control={control} />;
}
