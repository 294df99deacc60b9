namespace Lumora.Merge;

/// <summary>What the info panel offers for a token. There is a main button unless the token can only be thrown away.</summary>
public sealed class ButtonsFlowParams
{
    public ButtonParams? MainButtonParams { get; set; }
    public AdsButtonParams? AdsButtonParams { get; set; }
    /// <summary>The button that sells a generator while its countdown takes the main button.</summary>
    public ButtonParams? AdditionalButtonParams { get; set; }
    /// <summary>Whether the token is worth nothing, so that a bin takes the place of the sell button.</summary>
    public bool CanBeRemoved { get; set; }
}

public sealed class ButtonParams
{
    /// <summary>The line above the button: the name of the action, or a countdown.</summary>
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
