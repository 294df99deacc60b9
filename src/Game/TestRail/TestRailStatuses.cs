namespace Lumora.TestRail;

/// <summary>As the test-management service numbers them.</summary>
public enum TestRailStatuses { Passed = 1, Blocked = 2, Untested = 3, Retest = 4, Failed = 5 }
