/*
 * Takes the club through a season: its start, a free reward and the claim at its end. Each of the
 * buttons Start, Club and End first puts the season into a known state through TrialClub and then
 * opens the popup that shows it. Play taps Start and End and waits for each popup to be fully
 * opened before it goes on; Club and Ticket are there for use by hand.
 */
using Lumora.Meta;
using Lumora.Shop;

namespace Lumora.Scenes;

/// <summary>The Lantern Club from the start of a season to its end.</summary>
public sealed class ClubScene : TestScene
{
    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<EmptyPage>() && !BasePage.OpenInProgress, Game.Running);
        await Wait.Seconds(1, Game.Running);
        await player.Tap("Do Start");
        await TrialClub.Opened<SeasonStartPopup>();
        await player.Tap("Begin");
        var club = await TrialClub.Opened<BattlePassPopup>();
        await Wait.Seconds(0.5, Game.Running);
        // Taken before the tap, so that the wait below notices the reward whatever its size.
        var gems = Data.PlayerDataManager.Gems;
        await player.Tap(Player.PlaceOf(club.FreeRewardSlot!.CollectButton.Object));
        await Wait.Until(() => Data.PlayerDataManager.Gems > gems, Game.Running);
        // The gems fly to their counter.
        await Wait.Seconds(4, Game.Running);
        await Popup.CloseAllAsync();

        await player.Tap("Do End");
        await TrialClub.Opened<SeasonEndedPopup>();
        await player.Tap("Claim");
        await Wait.Until(static () => BasePopup.IsStackEmpty, Game.Running);
        Expect(!BattlePassDataManager.ShowEndPopup, "the season's end is claimed");
    }

    protected override void ShowCameras() { }

    protected override void Build()
    {
        new SceneObject(nameof(ShopTester)).Add<ShopTester>();
        AddButton("Start", new(0, 8, -5), static () =>
        {
            TrialClub.Start();
            BasePopup.Open<SeasonStartPopup>();
        });
        AddButton("Club", new(0, 5.5f, -5), static () =>
        {
            // Start moves the season to exactly this total, whichever button came before: from the
            // 1300 points of End it adjusts by 780 - 1300 = -520.
            TrialClub.Start(points: 780);
            BasePopup.Open<BattlePassPopup>();
        });
        AddButton("Ticket", new(0, 3, -5), static () => BaseMessageBox.Open<BattlePassPurchaseMessageBox>(new PurchaseViewParam()));
        AddButton("End", new(0, 0.5f, -5), static () =>
        {
            TrialClub.Start(points: 1300);
            // Must follow Start, which unlocks the feature and sets the points. End then moves the
            // season's end time to now, so the popup opens on a season that is over.
            TrialClub.End();
            BasePopup.Open<SeasonEndedPopup>();
        });
    }
}
