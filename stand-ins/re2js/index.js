/** Stands in for a regular-expression engine of 195 kB that the database client needs for one kind of query, which the app never asks. */
export const RE2JS = {
  compile() {
    throw new Error('Queries by regular expression are not part of this app.');
  },
};
