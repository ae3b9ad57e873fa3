// Sets the time zone for the unit tests and the stand-in's tests.
import './tools/setup.mjs';

export default {};
