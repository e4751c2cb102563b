/** As a field's value in `update` or `merge`: the stored number grows, whoever else writes it meanwhile. A missing one counts as 0. */
export class Raise {
  constructor(readonly by: number) {}
}
