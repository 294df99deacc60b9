namespace Lumora.Data;

public delegate void CurrencyTransactionDelegate(CurrencyTransactionInfo info);

/// <summary>One change of a currency.</summary>
/// <param name="Amount">Never negative. For a spend what was asked for, even if the balance had less.</param>
public readonly record struct CurrencyTransactionInfo(int Amount, int TotalBefore, int Total, Currency Currency, GamePlacement GamePlacement)
{
    public string GamePlacementName => GamePlacement.ToString();
    public CurrencyCategory CurrencyCategory => Currency.GetCategory();

    public override string ToString() => $"Amount:{Amount}, TotalBefore:{TotalBefore}, Currency:{Currency}, GamePlacement:{GamePlacement}";
}
