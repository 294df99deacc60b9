namespace Lumora;

/// <summary>Gives no sign but the sound and the haptics.</summary>
public sealed class SimpleUiButton : BaseUiButton;
