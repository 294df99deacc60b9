namespace Lumora.Merge;

/// <summary>The size of a board's storage, and what more of it costs.</summary>
public sealed class MergeStorageConfig
{
    [Stored] private int _openCellsTrigger;
    [Stored] private int _openedByDefault;
    [Stored] private Price[] _openPrices = [];

    public int OpenCellsTrigger => _openCellsTrigger;
    public int OpenedByDefault => _openedByDefault;
    /// <summary>One for each cell that can be bought, in that order.</summary>
    public Price[] OpenPrices => _openPrices;

    public sealed class Price : ICurrency
    {
        public Currency Type;
        public int Value;

        public Currency Currency => Type;
        public int Amount => Value;
    }
}
