namespace Lumora;

/// <summary>A button without sound and haptics.</summary>
public sealed class Button : BaseButton;
