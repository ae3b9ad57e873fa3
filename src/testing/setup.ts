// Clears session storage before each test. Test files share one window, so a test could otherwise find a session from
// another file.
beforeEach(() => sessionStorage.clear());
