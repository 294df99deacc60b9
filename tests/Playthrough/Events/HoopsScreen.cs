using Lumora.Data;
using Lumora.Events;
using Velmoran.AssetManagement;

namespace Lumora.Playthrough;

public sealed class HoopsPlay : EventPlay
{
    public override IEnumerable<EventRun> Runs => SpawnThrowEventDataManager.CurrentConfig is not { } config ? [] :
    [
        new(config.EventId, SpawnThrowEventDataManager.StartTime, SpawnThrowEventManager.MilestoneNumber, config.Tasks.Count,
            IsTold<SpawnThrowEventPopup>(SpawnThrowEventDataManager.EndPopupShown, SpawnThrowEventDataManager.EventFinished))
        {
            Prizes = (GamePlacement.BasketballEventReward, config.Tasks.Select(static (step, i) => (i + 1, step.Reward.Currency, step.Reward.CurrencyAmount))),
        },
    ];

    public override async Task Begin()
    {
        await HoopsScreen.Begin();
        SpawnThrowEventManager.OnStartPopupShown();
    }
}

/// <summary>The popup of the basketball event. The player lets its button lead to the hoop.</summary>
public sealed class HoopsScreen : KnownScreen<SpawnThrowEventPopup>
{
    public static Task Begin()
    {
        FeaturesUnlockConfig.TriggersData.TryAdd(FeatureNames.SpawnThrowEvent, FeaturesUnlockConfig.TriggersData[FeatureNames.Calendar]);
        Assets.DownloadManager.BackgroundContentDownloader.Download().Forget();
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.SpawnThrowEvent, forced: true);
        return SensiblePlayer.Await("The basketball event does not begin", static () => SpawnThrowEventManager.IsRunning);
    }

    public override async Task Show(Tour tour)
    {
        await Begin();
        foreach (var state in Enum.GetValues<SpawnThrowEventPopupState>())
        {
            await tour.OpenPopup<SpawnThrowEventPopup>($"{state}", rest: 2, param: new SpawnThrowEventPopupViewParam { State = state });
            await tour.She.Leave(BasePopup.Get<SpawnThrowEventPopup>()!);
        }
    }

    protected override Task Play(SensiblePlayer she, SpawnThrowEventPopup view) => view.Button is { } button ? she.Follow(button) : she.Leave(view);
}
