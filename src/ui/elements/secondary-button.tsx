import { Button, type ButtonProps } from '@/kit';

/** Stands beside the main one, or alone where nothing has to be done. */
export function SecondaryButton(props: ButtonProps) {
  return <Button size="l" mode="secondary" appearance="neutral" {...props} />;
}
