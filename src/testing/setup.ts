// Clears session storage before each test. Test files share one window, so a test could otherwise find a partner's
// session from another file.
beforeEach(() => sessionStorage.clear());
