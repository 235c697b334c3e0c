import styles from './header.module.css';

/** The box of every header row, and what the header of a view adds to it. */
export const HeaderStyles = { header: styles.header, viewHeader: styles.viewHeader };
