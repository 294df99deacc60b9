namespace Lumora;

/// <summary>Clicks in silence.</summary>
public sealed class Button : BaseButton;
