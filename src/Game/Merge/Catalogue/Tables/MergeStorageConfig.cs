namespace Lumora.Merge;

/// <summary>The size of a board's storage, and the prices of further cells.</summary>
public sealed class MergeStorageConfig
{
    [Stored] private int _openCellsTrigger;
    [Stored] private int _openedByDefault;
    [Stored] private Price[] _openPrices = [];

    public int OpenCellsTrigger => _openCellsTrigger;
    public int OpenedByDefault => _openedByDefault;
    /// <summary>The prices of the cells that can be bought, in the order in which they are bought.</summary>
    public Price[] OpenPrices => _openPrices;

    public sealed class Price : ICurrency
    {
        public Currency Type;
        public int Value;

        public Currency Currency => Type;
        public int Amount => Value;
    }
}
