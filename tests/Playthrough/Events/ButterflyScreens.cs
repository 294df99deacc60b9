using Lumora.Data;
using Lumora.Events;
using Lumora.Shop;

namespace Lumora.Playthrough;

public sealed class ButterfliesPlay : EventPlay
{
    public override IEnumerable<EventRun> Runs
    {
        get
        {
            if (MergeCatchEventDataManager.Window is not { } run)
                return [];
            var (config, isOver) = (MergeCatchEventManager.CurrentConfig!, IsTold<MergeCatchEventSeasonEndPopup>(MergeCatchEventDataManager.IsLeaderboardRewardReceived));
            return
            [
                new(run.EventId, run.Start, KnownButterflies.StepsPaid, config.TrophyRoadRewardsCount, isOver)
                {
                    Place = isOver ? MergeCatchEventManager.GetPlayerLeaderboardPlace() + 1 : null,
                    Prizes = (GamePlacement.ButterflyEventTrophyRoad, Enumerable.Range(1, config.TrophyRoadRewardsCount)
                        .Select(step => (Step: step, Prize: config.GetTrophyRoadLevelConfig(step - 1)!.FreeReward)).Where(static step => step.Prize.HasCurrencyReward)
                        .Select(static step => (step.Step, step.Prize.CurrencyReward.Currency, step.Prize.CurrencyReward.Amount))),
                },
            ];
        }
    }

    public override async Task Begin()
    {
        await ButterflyStartScreen.Begin();
        MergeCatchEventManager.OnStartPopupShown();
    }
}

public sealed class ButterflyStartScreen : KnownScreen<MergeCatchEventStartPopup>
{
    /// <summary>Begins the butterfly event, and waits while its pictures are downloaded.</summary>
    public static Task Begin()
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.MergeCatchEvent, forced: true);
        return SensiblePlayer.Await("The butterflies come", static () => MergeCatchEventManager.ShowStartPopup || MergeCatchEventManager.IsRunning);
    }

    /// <summary>Begins the butterfly event as if the player had seen its start, so that butterflies are counted.</summary>
    public static async Task Count()
    {
        await Begin();
        MergeCatchEventManager.OnStartPopupShown();
        await SensiblePlayer.Await("The count begins", static () => MergeCatchEventManager.IsRunning);
    }

    public override async Task Show(Tour tour)
    {
        await Begin();
        await tour.OpenPopup<MergeCatchEventStartPopup>(rest: 2.2);
    }

    protected override Task Play(SensiblePlayer she, MergeCatchEventStartPopup view) => she.Follow(view.BeginButton);
}

public sealed class ButterflyRoadScreen : KnownScreen<MergeCatchEventTrophyRoadPopup>
{
    public override async Task Show(Tour tour)
    {
        await ButterflyStartScreen.Count();
        MergeCatchEventManager.CountDebug(150);
        var sale = MergeCatchEventManager.CurrentConfig!.GeneralParams;
        Json.Overwrite(sale, """{ "_isGoldenTicketEnabled": false }""");
        await Open("without ticket");
        await Popup.CloseAllAsync();
        Json.Overwrite(sale, """{ "_isGoldenTicketEnabled": true }""");
        await Open("offer");
        await Popup.CloseAllAsync();
        MergeCatchEventManager.OnGoldenTicketPurchasedSuccessfully(addRewards: true);
        await Open("ticket");
        await Popup.CloseAllAsync();
        MergeCatchEventManager.CountDebug(5000);
        await Open("done");

        Task Open(string state) => tour.OpenPopup<MergeCatchEventTrophyRoadPopup>(state, rest: 1, param: new PurchaseViewParam { IsUserCaused = true });
    }
}

public sealed class ButterflyTableScreen : KnownScreen<MergeCatchEventLeaderboardPopup>
{
    public override async Task Show(Tour tour)
    {
        await ButterflyStartScreen.Count();
        await tour.OpenPopup<MergeCatchEventLeaderboardPopup>(rest: 1);
    }
}

/// <summary>The popup at the end of the butterfly event. The tour goes by the names of these classes, and this one must come last because it ends the
/// event.</summary>
public sealed class ButterflyWinnersScreen : KnownScreen<MergeCatchEventSeasonEndPopup>
{
    public override async Task Show(Tour tour)
    {
        await ButterflyStartScreen.Count();
        MergeCatchEventManager.CountDebug(500);
        PlayerDataManager.Name = "Nola of the Hill";
        Clock.SetUtcNow(Clock.UtcNow + MergeCatchEventManager.TimeLeft);
        await SensiblePlayer.Await("The count ends", static () => MergeCatchEventManager.ShowEndPopup);
        await tour.OpenPopup<MergeCatchEventSeasonEndPopup>(rest: 1);
    }

    protected override Task Play(SensiblePlayer she, MergeCatchEventSeasonEndPopup view) =>
        she.Do(Deeds.ButterflyPrize, "", 1, () => she.Tap(view.Button), () => SensiblePlayer.Facing != view);
}
