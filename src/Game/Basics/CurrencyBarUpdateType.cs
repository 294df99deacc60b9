namespace Lumora;

/// <summary>Says how the top bar follows a change of a currency.</summary>
public enum CurrencyBarUpdateType
{
    /// <summary>The top bar does not change. The caller lets the amount fly there.</summary>
    None = 0,
    /// <summary>The counter counts to the new amount.</summary>
    Apply = 1,
    ApplyInstantly = 2,
    /// <summary>Flights that are on their way are called off, and the counter counts to the new amount.</summary>
    ApplyUndo = 3,
}
