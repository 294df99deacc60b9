namespace Lumora.Online;

/// <summary>Whether the receiver of a report may drop some of its repeats.</summary>
public enum PKEventLimit { Disabled = 0, Enabled = 1 }
