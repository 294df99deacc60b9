using Lumora.Data;
using Lumora.Events;
using Velmoran.AssetManagement;

namespace Lumora.Playthrough;

public sealed class FlowersPlay : EventPlay
{
    public override IEnumerable<EventRun> Runs
    {
        get
        {
            if (CurrencyFarmingEventDataManager.Instance.Data is not { BufferedStartDate: > 0 } run)
                return [];
            var steps = CurrencyFarmingEventDataManager.CurrentConfig!.ProgressParams.CheckPoints;
            return
            [
                new(run.EventId, LocalTime.FromUnixSeconds(run.BufferedStartDate), run.CurrentCheckPointIndex, steps.Count, IsTold<CurrencyFarmingEventFinishedPopup>(run.IsFinishScreenSeen))
                {
                    Prizes = (GamePlacement.CurrencyFarming, steps.Where(static step => step.Value.HasCurrencyReward).Select(static step => (step.Key, step.Value.CurrencyReward.Currency, step.Value.CurrencyReward.Amount))),
                },
            ];
        }
    }

    public override async Task Begin()
    {
        await WindowBoxesStartScreen.Begin();
        CurrencyFarmingEventDataManager.OnStartScreenSeen();
    }
}

/// <summary>The popup at the start of the flower event. The player follows its button to the board.</summary>
public sealed class WindowBoxesStartScreen : KnownScreen<CurrencyFarmingEventStartPopup>
{
    public override async Task Show(Tour tour)
    {
        await Begin();
        await tour.OpenPopup<CurrencyFarmingEventStartPopup>(rest: 2);
        await tour.She.Leave(BasePopup.Get<CurrencyFarmingEventStartPopup>()!);
    }

    protected override Task Play(SensiblePlayer she, CurrencyFarmingEventStartPopup view) => she.Follow(view.Button);

    internal static async Task Begin()
    {
        Assets.DownloadManager.BackgroundContentDownloader.Download().Forget();
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.CurrencyFarmingEvent, forced: true);
        await SensiblePlayer.Await("The flower event does not begin", static () => CurrencyFarmingEventDataManager.IsEventRunning);
    }
}

public sealed class WindowBoxesInfoScreen : KnownScreen<CurrencyFarmingEventInfoPopup>
{
    public override async Task Show(Tour tour)
    {
        await WindowBoxesStartScreen.Begin();
        CurrencyFarmingEventDataManager.ApplyCurrency(CurrencyFarmingEventDataManager.NextCheckpoint!.CurrencyAmount / 2);
        await tour.OpenPopup<CurrencyFarmingEventInfoPopup>(rest: 2);
        await tour.She.Leave(BasePopup.Get<CurrencyFarmingEventInfoPopup>()!);
    }

    protected override Task Play(SensiblePlayer she, CurrencyFarmingEventInfoPopup view) => she.Leave(view);
}

public sealed class WindowBoxesEndScreen : KnownScreen<CurrencyFarmingEventFinishedPopup>
{
    public override async Task Show(Tour tour)
    {
        await WindowBoxesStartScreen.Begin();
        await tour.OpenPopup<CurrencyFarmingEventFinishedPopup>(rest: 2.6);
        await tour.She.Leave(BasePopup.Get<CurrencyFarmingEventFinishedPopup>()!);
    }

    protected override Task Play(SensiblePlayer she, CurrencyFarmingEventFinishedPopup view) => she.Follow(view.Button);
}
