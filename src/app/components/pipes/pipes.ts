export { CapitalsPipe, titleCase } from './capitals';
export { type Choice, ChoicesPipe } from './choices';
export { WhenPipe } from './when';
