// Settings of the unit tests and of the stand-in's tests: the time zone
import './tools/setup.mjs';

export default {};
