/** As a field's value in `update` or `merge`: the field goes. */
export const DELETED = Symbol('deleted field');
