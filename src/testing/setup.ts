// Test files share one window. Without this, a test can find a partner's session that another file has left.
beforeEach(() => sessionStorage.clear());
