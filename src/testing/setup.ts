// Test files share a window, so a session from one file could change the results of another.
beforeEach(() => sessionStorage.clear());
