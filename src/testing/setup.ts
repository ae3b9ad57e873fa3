// Test files share their window. A partner's session that another one had left hid the receipts, on some runs.
beforeEach(() => sessionStorage.clear());
