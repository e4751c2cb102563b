/** Without an answer a browser gives the status 0, its service worker and gateways on the way give 504. */
export const isUnanswered = (status: number | undefined): boolean => status === 0 || status === 504;
