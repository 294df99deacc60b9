namespace Lumora.Online;

/// <summary>Whether the receiver of a report may thin out its repeats.</summary>
public enum PKEventLimit { Disabled = 0, Enabled = 1 }
