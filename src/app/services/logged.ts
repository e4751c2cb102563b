/** For work that the user does not wait for: a failure is only told to the console. */
export async function logged(work: PromiseLike<unknown>): Promise<void> {
  try {
    await work;
  } catch (error) {
    console.error(error);
  }
}
