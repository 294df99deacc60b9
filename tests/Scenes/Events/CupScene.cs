/*
 * CupTester sets the date, the gains and the board before it opens the cup and the merge page.
 * Play then earns cups by tapping, goes through the start popup, the table and the exchange, and
 * lets the season end while the exchange is open. The buttons made in Build open the same views by
 * hand, and Play uses only the one for the start popup.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Scenes;

/// <summary>The cup without a server: its popups in any league, gains on the board, and the end of a season.</summary>
public sealed class CupScene : TestScene
{
    public override async Task Play(Player player)
    {
        // The cup gets going on its own after the tester has opened it, so both the cup and the
        // page are awaited.
        await Wait.Until(static () => ChampionsCupEventManager.IsRunning && BasePage.IsOpened<MergePage>() && !BasePage.OpenInProgress, Game.Running);
        await player.TapCell(0, 0);
        await player.TapCell(0, 0);
        await Wait.Seconds(1, Game.Running);
        // TrialCup.WinWithEachTap sets the amount to 10 and the chance to 1, which makes the sum
        // predictable.
        Expect(PlayerDataManager.Cups == 10 && ChampionsCupEventCupsProgressWidget.Element != null, "a tap brings cups");

        await player.Tap("Do Begin");
        await TrialGifts.Opened<ChampionsCupEventSeasonStartPopup>();
        await player.Tap("Begin");
        var table = await TrialGifts.Opened<ChampionsCupEventLeaderboardPopup>();
        Expect(table.Object.AllBelow<LeaderboardItemView>().Count() == 30, "everybody has a row");

        PlayerDataManager.Set(600, Currency.Bucks, CurrencyBarUpdateType.None);
        await player.Tap("Trade");
        await TrialGifts.Opened<ChampionsCupEventCupsExchangePopup>();
        // This is the exchange's own button of that name; the earlier tap was on the one in the
        // table, which opens the exchange.
        await player.Tap("Trade");
        await Wait.Seconds(0.5, Game.Running);
        // The deal costs 500 bucks and brings 30 cups: 600 falls to 100, and the 10 from the board
        // become 40.
        Expect((PlayerDataManager.Cups, PlayerDataManager.Bucks) == (40, 100), "a deal is bought");
        await player.Tap("Close");
        await TrialGifts.Opened<ChampionsCupEventLeaderboardPopup>();
        // The exchange is opened once more so that the season ends while it is showing.
        await player.Tap("Trade");
        await TrialGifts.Opened<ChampionsCupEventCupsExchangePopup>();

        // The season's end closes all views that show it.
        TrialCup.EndSeason().Forget();
        await TrialGifts.Opened<ChampionsCupEventEndPopup>();
        await Wait.Seconds(2, Game.Running);
        // Read before the claim, since the prize depends on the place and only a rise can be
        // checked.
        var gems = PlayerDataManager.Gems;
        await player.Tap("Claim");
        await Wait.Until(static () => BasePopup.IsStackEmpty, Game.Running);
        Expect(PlayerDataManager.Gems > gems && !ChampionsCupEventManager.Results.Any(), "the place is paid, once");
    }

    protected override void ShowCameras() { }

    /// <summary>
    /// The League button goes one league back and wraps around: adding 3 modulo 4 turns 2 into 1
    /// and 0 into 3.
    /// </summary>
    protected override void Build()
    {
        new SceneObject(nameof(CupTester)).Add<CupTester>();
        (string Label, Action Deed)[] buttons =
        [
            ("Table", static () => BasePopup.Open<ChampionsCupEventLeaderboardPopup>()),
            ("Begin", static () => BasePopup.Open<ChampionsCupEventSeasonStartPopup>()),
            ("Info", TrialCup.ShowHints),
            ("League", static () => TrialCup.MoveTo((LeagueType)(((int)ChampionsCupEventManager.LeagueType + 3) % 4))),
            ("Result", static () => TrialCup.EndSeason().Forget()),
        ];
        // Three buttons to a row: the fourth, with i = 3, starts the second row at (-5, -7).
        foreach (var (i, (label, deed)) in buttons.Index())
            AddButton(label, new(-5 + 5 * (i % 3), -5 - 2 * (i / 3), -10), deed);
    }
}

public sealed class CupTester : ShortStart
{
    protected override void Begin()
    {
        // The date comes first, because the cup's season depends on it. The gains and the board
        // must be ready before the page opens and uses them.
        Player.SetDate(TrialCup.Wednesday);
        TrialCup.WinWithEachTap();
        TrialBoard.Save("M4 T3 {c3} {p4}");
        TrialCup.Open();
        TransitionManager.OpenPage<MergePage>();
    }
}
