/*
 * Checks storing, buying a cell, taking back and a full storage on a saved board. Build provides
 * the bucks and the feature before the board opens. Play reads the saved data after each step and
 * not the view.
 */
using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Scenes;

/// <summary>The board with its storage, and with money and videos for more cells.</summary>
public sealed class StorageScene : TestScene
{
    protected override void Build()
    {
        StartupManager.InitOnLoad();
        TrialAds.SwitchOn();
        PlayerDataManager.Set(2000, Currency.Bucks, CurrencyBarUpdateType.None);
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Storage, forced: true);
        TrialBoard.Save("c1 p8 (c3) M5 M4", "p2 . c5 (p6) a3", ". P2 c2 . p4");
        Show("Trials/Board/Wall", default);
        TrialBoard.Open();
    }

    public override async Task Play(Player player)
    {
        var saved = GameService.MainGameContainer.MergeDataManager;
        // Column 3 of the top row holds the M5. Buying then raises the cells from five to six.
        await player.Store(3, 0);
        await player.OpenStorage();
        await player.Tap("Buy");
        Expect(saved is { StorageCellsCount: 6, StorageData.Tokens.Count: 1 }, "a sixth cell, and the coffee bar in the first");
        await player.Tap("Cubby");
        await Wait.Seconds(1, Game.Running);
        Expect(BasePopup.Top == null && !saved.StoredTokens.Any(), "the coffee bar is back");

        // The storage is empty here, so indexes 0 to 5 fill each cell once with no duplicates. The
        // c1 at column 0 must then stay on the board.
        saved.StorageData.Tokens.AddRange(Enumerable.Range(0, saved.StorageCellsCount).Select(static i => new StorageData.StorageTokenData { IndexInStorage = i, Token = new() { Type = TokenType.Pie, Level = 1 } }));
        await player.Store(0, 0);
        Expect(saved.StoredTokens.Count() == 6 && saved.GetTokens().Any(static token => token is { I: 0, J: 0 }), "a full storage takes nothing");
    }
}
