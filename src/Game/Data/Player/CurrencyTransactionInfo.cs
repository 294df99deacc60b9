namespace Lumora.Data;

public delegate void CurrencyTransactionDelegate(CurrencyTransactionInfo info);

/// <summary>Describes one change of a currency.</summary>
/// <param name="Amount">The amount, which is never negative. If more was spent than the balance had, it is the amount that was asked for.</param>
public readonly record struct CurrencyTransactionInfo(int Amount, int TotalBefore, int Total, Currency Currency, GamePlacement GamePlacement)
{
    public string GamePlacementName => GamePlacement.ToString();
    public CurrencyCategory CurrencyCategory => Currency.GetCategory();

    public override string ToString() => $"Amount:{Amount}, TotalBefore:{TotalBefore}, Currency:{Currency}, GamePlacement:{GamePlacement}";
}
