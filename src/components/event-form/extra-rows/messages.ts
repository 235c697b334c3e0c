/**
 * Keeps the Russian "all deliveries" label under its message id.
 */
export const messages = {
  allDeliveries: { id: 'form.allDeliveries', defaultMessage: 'Все доставки' },
};
