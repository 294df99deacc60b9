namespace Lumora.Merge;

/// <summary>
/// Describes the buttons that the info panel offers for a token. Every token has a main button here, unless it can only be thrown away.
/// </summary>
public sealed class ButtonsFlowParams
{
    public ButtonParams? MainButtonParams { get; set; }
    public AdsButtonParams? AdsButtonParams { get; set; }
    /// <summary>The second button, which sells a generator while the main button skips its countdown.</summary>
    public ButtonParams? AdditionalButtonParams { get; set; }
    /// <summary>Whether the token is worth nothing, so that the panel shows a bin in place of the sell button.</summary>
    public bool CanBeRemoved { get; set; }
}

public sealed class ButtonParams
{
    /// <summary>The text above the button: the name of what it does, or a countdown.</summary>
    public string? Title { get; init; }
    public string? ButtonText { get; init; }
    /// <summary>The key of the button's icon, such as "Currency/Gems".</summary>
    public string? IconSpriteKey { get; init; }
    /// <summary>Called when the button is pressed. Without it, only the title is shown.</summary>
    public Action? ClickCallback { get; init; }
    public bool IsNeedShine { get; init; } = true;
    public bool IsTimer { get; init; }
    /// <summary>The token that an obstacle asks for. The panel shows it in place of buttons.</summary>
    public TaskGenerationSystemDataManager.TaskTargetData? TargetData { get; init; }
}

public sealed record AdsButtonParams(string Title, Action ClickCallback);
