namespace Lumora.Merge;

public sealed partial class MergeDataManager
{
    public StorageData StorageData => Data.StorageData;
    public IEnumerable<TokenData> StoredTokens => StorageData.Tokens.Select(static cell => cell.Token);
    public bool StorageCellCanBePurchased => StorageCellsCount < StorageCellsMaxCount;
    public int StorageCellsCount => _gameContainer.StorageConfig.OpenedByDefault + StorageData.PurchasedCells;
    public int StorageCellsMaxCount => _gameContainer.StorageConfig.OpenedByDefault + _gameContainer.StorageConfig.OpenPrices.Length;

    public bool IsInStorage(TokenType tokenType) => StoredTokens.Any(token => token.Type == tokenType);
    /// <summary>Whether this very token is in storage, and not just one like it.</summary>
    public bool IsInStorage(TokenData tokenData) => StoredTokens.Contains(tokenData);

    public void SaveStorageData() => Save();

    public void RemoveFromStorageAt(int index)
    {
        StorageData.Tokens.RemoveAt(index);
        foreach (var (place, cell) in StorageData.Tokens.Index())
            cell.IndexInStorage = place;
        Save();
    }

    public void OnCellPurchased()
    {
        StorageData.PurchasedCells++;
        Save();
    }

    public void ResetStorage()
    {
        Data.StorageData = new();
        Save();
    }
}
