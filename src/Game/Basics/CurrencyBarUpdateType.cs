namespace Lumora;

/// <summary>How the top bar follows a change of a currency.</summary>
public enum CurrencyBarUpdateType
{
    /// <summary>Not at all: the caller lets the amount fly there.</summary>
    None = 0,
    /// <summary>Counts to the new amount.</summary>
    Apply = 1,
    ApplyInstantly = 2,
    /// <summary>Calls off what is still flying, then counts.</summary>
    ApplyUndo = 3,
}
