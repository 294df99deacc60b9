namespace Lumora;

/// <summary>Leads home from a page.</summary>
public sealed class HomeButton : AnimatedUiButton;
