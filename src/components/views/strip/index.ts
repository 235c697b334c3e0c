export { WrapperWithCalendar } from './wrapper-with-calendar';
