namespace Engine.Desktop;

/// <summary>The game cannot start here, and its message says in one sentence what it needs.</summary>
public sealed class StartException(string message) : Exception(message);
