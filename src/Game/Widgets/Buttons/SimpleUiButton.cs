namespace Lumora;

/// <summary>A button that reacts only with sound and haptics.</summary>
public sealed class SimpleUiButton : BaseUiButton;
