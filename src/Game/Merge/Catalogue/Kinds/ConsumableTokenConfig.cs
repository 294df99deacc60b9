namespace Lumora.Merge;

/// <summary>A token that pays a currency when the player collects it.</summary>
public sealed class ConsumableTokenConfig : BaseTokenConfig
{
    [Stored] private int _gainAmount;
    [Stored] private Currency _gainCurrency;

    public int Value => _gainAmount;
    public Currency Currency => _gainCurrency;

    public override bool TryApplyUndo() => true;
    public override BaseTokenModifier GetModifier(string? customData) => new ConsumableTokenModifier();
}
