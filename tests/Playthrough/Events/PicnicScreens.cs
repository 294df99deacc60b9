using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Shop;
using Velmoran.AssetManagement;

namespace Lumora.Playthrough;

public sealed class PicnicPlay : EventPlay
{
    public override IEnumerable<EventRun> Runs
    {
        get
        {
            if (AdditionalGridEventDataManager.Instance.Data is not { StartTimestamp: > 0 } run)
                return [];
            var steps = AdditionalGridEventDataManager.CurrentConfig!.Rewards;
            return
            [
                new(run.EventId, LocalTime.FromUnixSeconds(run.StartTimestamp), run.CurrentLevel - 1, steps.LastLevel, IsTold<AdditionalGridEventFinishedPopup>(run.IsFinishScreeSeen))
                {
                    Prizes = (GamePlacement.SecondField_Reward, steps.Checkpoints.Select(static step => (step.Key, step.Value.MainReward.CurrencyReward.Currency, step.Value.MainReward.CurrencyReward.Amount))),
                },
            ];
        }
    }

    private static bool HasShells => GameService.GetGameContainer(AdditionalGridEventDataManager.EventId)?.MergeDataManager.EnergyController.HasEnergy is true;

    public override async Task Begin()
    {
        await PicnicStartScreen.Begin();
        AdditionalGridEventDataManager.OnStartScreenSeen();
    }

    /// <summary>Leads to the picnic's board, in the first minute even without shells: a finished order may wait there.</summary>
    public static Task? GoWhereItPays(SensiblePlayer she, View view) => SensiblePlayer.IsHeldUp || (!HasShells && Clock.RealTime > 60) ? null : view switch
    {
        MainPage home when home.EventsPanel.AllBelow<AdditionalGridEventButton>() is [var button, ..] => she.Follow(button),
        MergePage board and not EventMergePage => she.Follow(board.HomeButton),
        _ => null,
    };
}

public sealed class PicnicStartScreen : KnownScreen<AdditionalGridEventStartPopup>
{
    /// <summary>Begins the picnic, and waits while its pictures are downloaded.</summary>
    public static Task Begin()
    {
        FeaturesUnlockConfig.TriggersData.TryAdd(FeatureNames.ThematicEventField, FeaturesUnlockConfig.TriggersData[FeatureNames.Calendar]);
        Assets.DownloadManager.BackgroundContentDownloader.Download().Forget();
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.ThematicEventField, forced: true);
        return SensiblePlayer.Await("The picnic does not begin", static () => AdditionalGridEventDataManager.IsEventRunning);
    }

    public override async Task Show(Tour tour)
    {
        await Begin();
        await tour.OpenPopup<AdditionalGridEventStartPopup>(rest: 1);
    }

    protected override Task Play(SensiblePlayer she, AdditionalGridEventStartPopup view) => she.Follow(view.PlayButton);
}

public sealed class PicnicInfoScreen : KnownScreen<AdditionalGridEventInfoPopup>
{
    public override async Task Show(Tour tour)
    {
        await PicnicStartScreen.Begin();
        await tour.OpenPopup<AdditionalGridEventInfoPopup>(rest: 1);
        var prize = BasePopup.Get<AdditionalGridEventInfoPopup>()!.GetBelow<AdditionalGridEventPrizePopup>()!;
        prize.DoShow();
        await tour.Picture<AdditionalGridEventInfoPopup>("prize", rest: 2);
        prize.Hide();
    }

    protected override Task Play(SensiblePlayer she, AdditionalGridEventInfoPopup view) => she.Follow(view.PlayButton);
}

public sealed class PicnicRewardsScreen : KnownScreen<AdditionalGridEventRewardsPopup>
{
    public override async Task Show(Tour tour)
    {
        await PicnicStartScreen.Begin();
        await Open("offer");
        await Popup.CloseAllAsync();
        AdditionalGridEventDataManager.OnTicketPurchasedSuccessfully(addRewards: true);
        await Open("ticket");

        Task Open(string state) => tour.OpenPopup<AdditionalGridEventRewardsPopup>(state, rest: 1, param: new PurchaseViewParam { IsUserCaused = true });
    }
}

public sealed class PicnicLevelScreen : KnownScreen<AdditionalGridEventLevelUpPopup>
{
    public override async Task Show(Tour tour)
    {
        await PicnicStartScreen.Begin();
        AdditionalGridEventDataManager.Adjust(AdditionalGridEventDataManager.CurrentConfig!.Rewards.GetCheckpoint(AdditionalGridEventDataManager.CurrentLevel)!.ExpAmount);
        await tour.Picture<AdditionalGridEventLevelUpPopup>(rest: 1);
    }

    protected override Task Play(SensiblePlayer she, AdditionalGridEventLevelUpPopup view) =>
        she.Do(Deeds.Level, $"picnic {view.ViewParam.Level}", 2, () => she.Tap(view.ClaimButton), () => SensiblePlayer.Facing != view);
}

public sealed class PicnicEndScreen : KnownScreen<AdditionalGridEventFinishedPopup>
{
    public override async Task Show(Tour tour)
    {
        await PicnicStartScreen.Begin();
        // The event's end is shown early, because other screens of the picnic may follow.
        await tour.OpenPopup<AdditionalGridEventFinishedPopup>(rest: 1);
    }

    protected override Task Play(SensiblePlayer she, AdditionalGridEventFinishedPopup view) => she.Follow(view.OkButton);
}
