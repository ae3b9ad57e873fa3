// Of the unit tests and of those of the stand-in back end
import './tools/setup.mjs';

export default {};
