/** A chart link carries its title and a sentence about it as parameters; a long sentence is cut. */
export function chartLinkTexts(url: string, length: number): { heading: string; message: string } {
  const start = url.indexOf('?');
  const parameters = new URLSearchParams(start < 0 ? '' : url.slice(start + 1));
  const message = parameters.get('message');
  return { heading: parameters.get('heading') || 'Analytics', message: message ? `${message.slice(0, length)}...` : url };
}
