namespace Lumora.Online;

/// <summary>Whether the receiver may leave out repeated reports of the same kind.</summary>
public enum PKEventLimit { Disabled = 0, Enabled = 1 }
