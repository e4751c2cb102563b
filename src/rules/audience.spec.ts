import { asLinkViewer, offeredElsewhere, passesAudience, type Viewer } from './audience';

const visitor: Viewer = { platforms: ['desktop'], signedIn: false, location: 'north', groups: [] };
const member: Viewer = { platforms: ['ios', 'ipad', 'tablet', 'mobile'], signedIn: true, location: 'south', groups: ['b'] };

describe('audience', () => {
  it.each([
    [{}, true, true],
    [{ platforms: [], authStates: null, availableAt: [], requiredGroups: [], restrictedGroups: [] }, true, true],
    [{ platforms: ['ios', 'android'] }, false, true],
    [{ authStates: ['authenticated'] }, false, true],
    [{ authStates: ['unauthenticated'] }, true, false],
    [{ authStates: ['authenticated', 'unauthenticated'] }, true, true],
    [{ availableAt: ['north'] }, true, false],
    [{ availableAt: 'north' }, true, false],
    [{ availableAt: 'north-south' }, false, false],
    [{ availableAt: '' }, false, false],
    [{ requiredGroups: ['a', 'b'] }, false, true],
    [{ restrictedGroups: ['a', 'b'] }, true, false],
    [{ requiredGroups: ['b'], restrictedGroups: ['b'] }, false, false],
    [{ requiredGroups: ['b'], platforms: ['desktop'] }, false, false],
    [{ requiredGroups: ['all'] }, false, false],
  ])('%o shows to a visitor: %s, to a member: %s', (record, toVisitor, toMember) => {
    expect([passesAudience(record, visitor), passesAudience(record, member)]).toEqual([toVisitor, toMember]);
  });

  it('is not met anywhere by who has no location', () => {
    expect(passesAudience({ availableAt: ['north'] }, { ...visitor, location: null })).toBe(false);
  });

  it.each([
    [{ availableAt: ['north', 'east'] }, ['north', 'east']],
    [{ availableAt: 'north' }, ['north']],
    [{ availableAt: ['south'] }, []],
    [{ availableAt: ['north'], requiredGroups: ['a'] }, []],
  ])('%o would be for the member at %o', (record, places) => {
    expect(offeredElsewhere(record, member)).toEqual(places);
  });

  it('counts everyone as a member of "all" for links', () => {
    expect(passesAudience({ requiredGroups: ['all'] }, asLinkViewer(visitor))).toBe(true);
    expect(passesAudience({ restrictedGroups: ['all'] }, asLinkViewer(member))).toBe(false);
  });
});
