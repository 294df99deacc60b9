namespace Lumora;

/// <summary>The counters and buttons that the top bar shows above a page.</summary>
public sealed class MainTopBarSettings
{
    public static MainTopBarSettings Default => new() { Currencies = [Currency.Likes, Currency.Bucks, Currency.Gems, Currency.Stars] };
    public static MainTopBarSettings DefaultWithoutSettings => Default;
    public static MainTopBarSettings Empty => new();

    public bool ShowSettingsButton { get; set; }
    public Currency[] Currencies { get; set; } = [];
}
