/** No answer has the status 0, or 504 when a gateway on the way has given up. */
export const isUnanswered = (status: number | undefined): boolean => status === 0 || status === 504;
