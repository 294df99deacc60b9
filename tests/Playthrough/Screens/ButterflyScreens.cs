using Lumora.Data;
using Lumora.Events;
using Lumora.Shop;

namespace Lumora.Playthrough;

public sealed class ButterflyStartScreen : KnownScreen<MergeCatchEventStartPopup>
{
    /// <summary>Its pictures may still be on their way.</summary>
    public static Task Begin()
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.MergeCatchEvent, forced: true);
        return SensiblePlayer.Await("The butterflies come", static () => MergeCatchEventManager.ShowStartPopup || MergeCatchEventManager.IsRunning);
    }

    public override async Task Show(Tour tour)
    {
        await Begin();
        BasePopup.Open<MergeCatchEventStartPopup>();
        await tour.Picture<MergeCatchEventStartPopup>(rest: 2.2);
    }

    protected override Task Play(SensiblePlayer she, MergeCatchEventStartPopup view) => she.Follow(view.BeginButton);
}

public sealed class ButterflyRoadScreen : KnownScreen<MergeCatchEventTrophyRoadPopup>
{
    public override async Task Show(Tour tour)
    {
        await ButterflyStartScreen.Begin();
        MergeCatchEventManager.OnStartPopupShown();
        await SensiblePlayer.Await("The count begins", static () => MergeCatchEventManager.IsRunning);
        MergeCatchEventManager.CountDebug(150);
        await Open("offer");
        await Popup.CloseAllAsync();
        MergeCatchEventManager.OnGoldenTicketPurchasedSuccessfully(addRewards: true);
        await Open("ticket");

        Task Open(string state)
        {
            BasePopup.Open<MergeCatchEventTrophyRoadPopup>(new PurchaseViewParam { IsUserCaused = true });
            return tour.Picture<MergeCatchEventTrophyRoadPopup>(state, rest: 1);
        }
    }
}

public sealed class ButterflyTableScreen : KnownScreen<MergeCatchEventLeaderboardPopup>
{
    public override async Task Show(Tour tour)
    {
        await ButterflyStartScreen.Begin();
        MergeCatchEventManager.OnStartPopupShown();
        await SensiblePlayer.Await("The count begins", static () => MergeCatchEventManager.IsRunning);
        BasePopup.Open<MergeCatchEventLeaderboardPopup>();
        await tour.Picture<MergeCatchEventLeaderboardPopup>(rest: 1);
    }
}

/// <summary>The tour goes by these names, and this one ends the event.</summary>
public sealed class ButterflyWinnersScreen : KnownScreen<MergeCatchEventSeasonEndPopup>
{
    public override async Task Show(Tour tour)
    {
        await ButterflyStartScreen.Begin();
        MergeCatchEventManager.OnStartPopupShown();
        await SensiblePlayer.Await("The count begins", static () => MergeCatchEventManager.IsRunning);
        MergeCatchEventManager.CountDebug(500);
        Clock.SetUtcNow(Clock.UtcNow + MergeCatchEventManager.TimeLeft);
        await SensiblePlayer.Await("The count ends", static () => MergeCatchEventManager.ShowEndPopup);
        BasePopup.Open<MergeCatchEventSeasonEndPopup>();
        await tour.Picture<MergeCatchEventSeasonEndPopup>(rest: 1);
    }

    protected override Task Play(SensiblePlayer she, MergeCatchEventSeasonEndPopup view) =>
        she.Do(Deeds.ButterflyPrize, "", 1, () => she.Tap(view.BackButton!), () => SensiblePlayer.Facing != view);
}
