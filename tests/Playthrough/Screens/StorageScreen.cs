/*
 * Fills the storage from the board, pictures its popup, checks it against the save and plays it.
 * Show stores tokens through the board, while Play makes one deed per call: it buys a cell, takes
 * a token out, or leaves. Disorder compares the popup's cells with what the board's data manager
 * holds.
 */
using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Playthrough;

/// <summary>The storage. The player takes out what is needed, and first buys a cell when all are taken and there are bucks to spare.</summary>
public sealed class StorageScreen : KnownScreen<StoragePopup>
{
    /// <summary>How many times the price of a cell the player must have.</summary>
    private const int Plenty = 5;

    private static GameController Board => GameService.CurrentGameContainer.GameController!;

    public override async Task Show(Tour tour)
    {
        var she = tour.She;
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Storage, forced: true);
        await she.PlayUntil(static () => SensiblePlayer.Facing is MergePage);
        foreach (var holder in Board.Grid.GetTokenWrappers().Where(static holder => holder.TokenData.Modifier is null).Take(3))
            await new BoardPlay(she, Board).Store(holder);
        await she.Follow(Board.GetMechanics<StorageMechanics>()!.Storage!);
        await tour.Picture<StoragePopup>();
    }

    public override IEnumerable<string> Disorder()
    {
        var (open, saved) = (BasePopup.Get<StoragePopup>()!.Cells.Where(static cell => cell.IsOpened).ToList(), Board.MergeDataManager);
        // Empty cells drop out through OfType, so only the order of the tokens counts: with tokens
        // in the first and third cells, the save must list just those two, in that order.
        if (open.Count != saved.StorageCellsCount || !open.Select(static cell => cell.StorageTokenData).OfType<StorageData.StorageTokenData>().SequenceEqual(saved.StorageData.Tokens))
            yield return "the storage differs from its save";
    }

    protected override Task Play(SensiblePlayer she, StoragePopup view)
    {
        // The count is read before the tap, so that the deed can tell a bought cell by the growth
        // of the save.
        var (saved, cells) = (Board.MergeDataManager, Board.MergeDataManager.StorageCellsCount);
        // Buying comes first, as a full storage has no room. At a price of 10 the player must hold
        // 50 bucks, and cells opened by ads or sold for another currency are passed over.
        if (Board.GetMechanics<StorageMechanics>()!.IsStorageFull
            && view.Cells.FirstOrDefault(static cell => cell is { IsOpened: false, IsAds: false, Price.Currency: Currency.Bucks }) is { } closed
            && PlayerDataManager.GetQuantity(Currency.Bucks) >= Plenty * closed.Price.Amount)
            return she.Do(Deeds.StorageCell, $"{closed.Price.Amount} bucks", 1, () => she.Tap(closed), () => saved.StorageCellsCount > cells);
        if (new BoardPlay(she, Board).ToTakeOut() is { } token && view.Cells.FirstOrDefault(cell => cell.StorageTokenData?.Token == token) is { } place)
            return she.Do(Deeds.TakeOut, $"{token.Type}:{token.Level}", 1, () => she.Tap(place), () => SensiblePlayer.Facing != view);
        return she.Leave(view);
    }
}
