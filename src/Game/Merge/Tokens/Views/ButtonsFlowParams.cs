namespace Lumora.Merge;

/// <summary>What a token offers in the info panel. There is a main button unless it can only be thrown away.</summary>
public sealed class ButtonsFlowParams
{
    public ButtonParams? MainButtonParams { get; set; }
    public AdsButtonParams? AdsButtonParams { get; set; }
    /// <summary>Sells a generator whose countdown has taken the main place.</summary>
    public ButtonParams? AdditionalButtonParams { get; set; }
    /// <summary>It is worth nothing: the bin stands in place of the sell button.</summary>
    public bool CanBeRemoved { get; set; }
}

public sealed class ButtonParams
{
    /// <summary>The line above the button: the name of the action, or a countdown.</summary>
    public string? Title { get; init; }
    public string? ButtonText { get; init; }
    /// <summary>Such as "Currency/Gems".</summary>
    public string? IconSpriteKey { get; init; }
    /// <summary>Without one, only the title shows.</summary>
    public Action? ClickCallback { get; init; }
    public bool IsNeedShine { get; init; } = true;
    public bool IsTimer { get; init; }
    /// <summary>What an obstacle asks for. The panel shows it in place of buttons.</summary>
    public TaskGenerationSystemDataManager.TaskTargetData? TargetData { get; init; }
}

public sealed record AdsButtonParams(string Title, Action ClickCallback);
