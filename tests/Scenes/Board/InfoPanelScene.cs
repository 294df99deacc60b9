/*
 * Tries selling with undo, and the unlocking of a board area, on a prepared save. Build writes the
 * tokens before it opens the board, and Play then works through the panel's buttons. The Room
 * button unlocks a room in the house data and reopens the board, which must happen before the area
 * itself can be unlocked.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;

namespace Lumora.Scenes;

/// <summary>The panel and popups that go with the board: sell, discard, undo and sort, the recharge popup of the empty coffee bar, and the locked
/// areas of the lower half, which open with the rooms.</summary>
public sealed class InfoPanelScene : TestScene
{
    private GameController _board = null!;

    protected override void Build()
    {
        MigrationManager.Migrate();
        StartupManager.InitOnLoad();
        TrialAds.SwitchOn();
        PlayerDataManager.Set(20, Currency.Gems, CurrencyBarUpdateType.None);
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.ParentADSkipCooldown, forced: true);

        var saved = GameService.MainGameContainer.MergeDataManager;
        // Copied out before Save writes the small board, and put back by SaveField below; without
        // them the lower half would have no areas to unlock.
        var areas = saved.GetTokens().Where(static token => token.J >= MergeGrid.MinGridHeight).ToArray();
        TrialBoard.Save("c1 p8 (c3) M5 M5", "p2 . c5 (p6) a3", ". P2 c2 . p4");
        // Index 3 is the first M5, the fourth token of the top row. It gets no charges and a
        // minute to wait, so it opens empty.
        var empty = (ParentTokenModifier)saved.GetTokens()[3].Modifier!;
        (empty.ChargesLeft, empty.RechargeTime) = (0, Clock.UtcNow.AddMinutes(1));
        saved.SaveField([.. saved.GetTokens(), .. areas]);

        Show("Trials/Board/Wall", default);
        _board = TrialBoard.Open();
        AddButton("Room", new(0, 13, -5), OpenNextRoom);
    }

    public override async Task Play(Player player)
    {
        await player.TapCell(1, 0);
        await Wait.Seconds(0.5, Game.Running);
        await player.Tap("Main/Button");
        await player.See("Undo/Button");
        await Wait.Seconds(0.3, Game.Running);
        await player.Tap("Undo/Button");
        await Wait.Seconds(1, Game.Running);
        Expect(_board.Row(0).Contains("p8"), "the cake is back");

        await player.Tap("Do Room");
        await _board.Grid.ListView.ScrollToBottom(0.3f);
        await player.Tap("Unlock/Button");
        await Wait.Seconds(1.5, Game.Running);
        Expect(!_board.Grid.IsGridLocked(0, 9), "the lounge's area is open");
    }

    private void OpenNextRoom()
    {
        // Takes the first room among the lockers that is still locked, or Hall when none is left.
        HouseDataManager.UnlockRoom(TokensConfig.Lockers.Select(static area => area.Room).FirstOrDefault(static room => !room.IsUnlocked(), Room.Hall));
        _board.ReleaseGame();
        _board.OpenAsPageDoes();
    }
}
