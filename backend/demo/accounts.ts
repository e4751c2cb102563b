/** One account for each role of the demo business. They open nothing but a database on the own machine. */
export const DEMO_ACCOUNTS = [
  { role: 'customer', email: 'customer@quellon.example', password: 'quellon' },
  { role: 'staff', email: 'staff@quellon.example', password: 'quellon' },
  { role: 'manager', email: 'manager@quellon.example', password: 'quellon' },
  { role: 'director', email: 'director@quellon.example', password: 'quellon' },
  { role: 'developer', email: 'developer@quellon.example', password: 'quellon' },
] as const;
