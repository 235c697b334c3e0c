/**
 * Draws a search input whose text its owner holds: each change goes out through onChange and
 * returns as value.
 */
interface FilterFieldProps {
  label: string;
  value: string;
  onChange: (value: string) => void;
}

export function FilterField({ label, value, onChange }: FilterFieldProps) {
  return (
    <input
      type="search"
      className="field"
      placeholder="Filter by name or content"
      aria-label={label}
      value={value}
      onChange={(event) => onChange(event.target.value)}
    />
  );
}
