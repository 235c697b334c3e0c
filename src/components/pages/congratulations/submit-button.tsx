import type { ComponentType } from 'react';
import { Button } from '@/kit';

interface SubmitButtonProps {
  text: string;
  Icon: ComponentType;
  loading?: boolean;
  onClick: () => void;
}

export function SubmitButton({ text, Icon, loading, onClick }: SubmitButtonProps) {
  return (
    <Button size="l" appearance="accent" stretched before={<Icon />} loading={loading} onClick={onClick}>
      {text}
    </Button>
  );
}
