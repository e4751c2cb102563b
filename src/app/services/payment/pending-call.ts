/**
 * A request to the server that is sent when somebody waits for it, and anew each time: `await` sends it. A call that nobody waits for
 * stays unsent.
 */
export class PendingCall<T> implements PromiseLike<T> {
  constructor(private readonly send: () => Promise<T>) {}

  then<Done = T, Failed = never>(
    done?: ((answer: T) => Done | PromiseLike<Done>) | null,
    failed?: ((error: unknown) => Failed | PromiseLike<Failed>) | null,
  ): Promise<Done | Failed> {
    return this.send().then(done, failed);
  }
}
