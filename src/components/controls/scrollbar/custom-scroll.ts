import styles from './custom-scroll.module.css';

/** The class of an element whose own scrollbar is thin. */
export const customScroll = styles.customScroll;
