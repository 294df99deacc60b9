namespace Lumora.TestRail;

/// <summary>The results of a test, with the numbers of the test-management service.</summary>
public enum TestRailStatuses { Passed = 1, Blocked = 2, Untested = 3, Retest = 4, Failed = 5 }
