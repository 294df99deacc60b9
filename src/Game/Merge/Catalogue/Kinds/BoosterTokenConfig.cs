using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>A token that is dragged onto another one to change it.</summary>
public class BoosterTokenConfig : BaseTokenConfig
{
    [Stored] private int _boosterValue;

    public int BoosterValue => _boosterValue;

    /// <summary>Returns how many extra charges a battery of this level gives a generator.</summary>
    public static int GetBatteryCharges(int level) => level switch { 2 => 10, 3 => 24, 4 => 56, 5 => 90, _ => 4 };

    public override bool TryApplyUndo() => true;
    public override BaseTokenModifier GetModifier(string? customData) => new BoosterTokenModifier();

    public override string ToolTip() => Type switch
    {
        TokenType.Battery => Texts.ToolTip.DragToBattery(GetBatteryCharges(Level)),
        TokenType.CopyCamera => Texts.ToolTip.DragToCopyCamera(2 * Level),
        TokenType.CreditCard => Texts.ToolTip.DragToCreditCard,
        TokenType.Scissors => Texts.ToolTip.DragToScissors(2 * Level),
        _ => "",
    };
}

/// <summary>A booster that removes obstacles or their waste.</summary>
public sealed class CleanerConfig : BoosterTokenConfig
{
    [Stored] private TokenType[] _targetTokens = [];

    public TokenType[] TargetTokens => _targetTokens;

    public override bool TryApplyUndo() => false;
    public override BaseTokenModifier GetModifier(string? customData) => new CleanerTokenModifier();
}
