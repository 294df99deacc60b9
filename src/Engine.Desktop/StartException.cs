namespace Engine.Desktop;

/// <summary>Thrown when the game cannot start here. The message says in one sentence what it needs.</summary>
public sealed class StartException(string message) : Exception(message);
