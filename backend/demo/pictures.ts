/** Pictures of the demo business are drawn here, so that it needs no files and no network. */
const picture = (width: number, height: number, drawing: string) =>
  Buffer.from(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">${drawing}</svg>`,
  );

export const portrait = (ground: string, hair: string, skin: string, shirt: string) =>
  picture(
    240,
    240,
    `<path fill="${ground}" d="M0 0h240v240H0z"/>
<ellipse cx="120" cy="96" rx="58" ry="62" fill="${hair}"/>
<path fill="${shirt}" d="M36 240c0-50 36-74 84-74s84 24 84 74z"/>
<path fill="${skin}" d="M100 130h40v40a20 20 0 0 1-40 0z"/>
<ellipse cx="120" cy="106" rx="42" ry="48" fill="${skin}"/>
<path fill="${hair}" d="M76 98c2-40 26-52 46-52s42 14 42 50c-22-2-38-12-48-28-8 16-22 26-40 30z"/>`,
  );
