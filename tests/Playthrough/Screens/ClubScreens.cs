using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Shop;

namespace Lumora.Playthrough;

// The Lantern Club from the start of a season to its end.

public sealed class ClubPlay : EventPlay
{
    // When the season is over, its record already names the next start.
    public override IEnumerable<EventRun> Runs => BattlePassDataManager.EmptyDates ? [] :
    [
        new(BattlePassDataManager.EventId, BattlePassDataManager.EndTime - BattlePassConfig.Duration,
            // The season's end pays what is left.
            SensiblePlayer.Facing is SeasonEndedPopup ? BattlePassConfig.LevelRewards.Count(static level => level.Level <= BattlePassDataManager.GetReachedLevel())
                : BattlePassDataManager.PassData.LevelsProgresses.Values.Count(static level => level.IsFreeCollected),
            BattlePassConfig.LevelRewards.Count, IsTold<SeasonEndedPopup>(BattlePassDataManager.PassData.EndScreenShown))
        {
            Prizes = (GamePlacement.BattlePassLevel, BattlePassConfig.LevelRewards.SelectMany(static (level, i) => level.FreeReward.Rewards.Select(prize => (i + 1, prize.Currency, prize.CurrencyAmount)))),
        },
    ];

    public override Task Begin()
    {
        ClubScreen.Begin(points: 120);
        return Task.CompletedTask;
    }
}

/// <summary>The club's popup. The player takes the rewards that are ready, and buys nothing.</summary>
public sealed class ClubScreen : KnownScreen<BattlePassPopup>
{
    private static bool IsRunning => BattlePassDataManager.InProgress && FeaturesUnlockDataManager.IsFeatureUnlocked(FeatureNames.BattlePass);

    public static int Waiting => IsRunning ? BattlePassDataManager.GetNotificationsCount() : 0;

    /// <summary>The player's move on the board: opens the club by its badge in the order strip, because rewards that are not collected by midnight
    /// are lost.</summary>
    public static Task? Tend(SensiblePlayer she, TasksMechanics strip)
    {
        if (Waiting == 0 || SensiblePlayer.IsHeldUp || !strip.CanBeUpdated || strip.TaskList.Items.OfType<BattlePassListElement>().FirstOrDefault() is not { } entry)
            return null;
        return Enter();

        async Task Enter()
        {
            await she.ScrollTo(entry, strip.TaskList);
            await she.Do(Deeds.Button, "the club", 1, () => she.Tap(entry), static () => !BasePopup.IsStackEmpty);
        }
    }

    public override async Task Show(Tour tour)
    {
        Begin(points: 780);
        await tour.OpenPopup<BattlePassPopup>(rest: 2);
        await tour.She.Tap(BasePopup.Get<BattlePassPopup>()!.LevelViews.Last(static view => view.FreeRewardSlot.IsCollectable).FreeRewardSlot.CollectButton);
        await tour.Picture<BattlePassPopup>("taking", rest: 0.6);
        await Popup.CloseAllAsync();
        BattlePassDataManager.OnTicketPurchased(isCool: true);
        BattlePassDataManager.AdjustProgress(BattlePassConfig.GetMaxProgress());
        await tour.OpenPopup<BattlePassPopup>("last", rest: 2);
    }

    public override IEnumerable<string> Disorder()
    {
        var popup = BasePopup.Get<BattlePassPopup>()!;
        if (popup.LevelViews.Count() != BattlePassConfig.LevelRewards.Count)
            yield return "the lanterns differ from the season's levels";
        if (popup.LevelViews.Any(static view => view.FreeRewardSlot.IsCollectable != (view.Level <= BattlePassDataManager.GetReachedLevel() && !BattlePassDataManager.IsCollected(view.Level, isPremium: false))))
            yield return "the free cards differ from what can be taken";
    }

    public static void Begin(int points)
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.BattlePass, forced: true);
        BattlePassDataManager.AdjustProgress(points - BattlePassDataManager.CurrentProgress);
    }

    protected override Task Play(SensiblePlayer she, BattlePassPopup view)
    {
        if (SensiblePlayer.IsHeldUp)
            return Wait.RealSeconds(0.3, Game.Running);
        var before = BattlePassDataManager.GetNotificationsCount();
        var slots = view.LevelViews.SelectMany(static level => new[] { level.FreeRewardSlot, level.PremiumRewardSlot });
        var button = slots.FirstOrDefault(static slot => slot.IsCollectable)?.CollectButton
            ?? (view.ExtraRewardView is { CollectButton: { Object.Active: true } chest } ? chest : null);
        return button is null ? she.Leave(view) : she.Do(Deeds.ClubReward, "", 1, async () =>
        {
            await she.ScrollTo(button, view.LevelsListView, reach: 0.45f);
            await she.Tap(button);
        }, () => BattlePassDataManager.GetNotificationsCount() < before);
    }
}

public sealed class ClubStartScreen : KnownScreen<SeasonStartPopup>
{
    public override Task Show(Tour tour)
    {
        ClubScreen.Begin(points: 0);
        return tour.OpenPopup<SeasonStartPopup>(rest: 2);
    }

    protected override Task Play(SensiblePlayer she, SeasonStartPopup view) => she.Follow(view.Button);
}

public sealed class ClubEndScreen : KnownScreen<SeasonEndedPopup>
{
    public override async Task Show(Tour tour)
    {
        ClubScreen.Begin(points: 1300);
        var season = BattlePassDataManager.PassData;
        var end = season.EndTime;
        season.EndTime = Clock.Now;
        await tour.OpenPopup<SeasonEndedPopup>(rest: 3);
        await Popup.CloseAllAsync();
        season.EndTime = end;
    }

    protected override Task Play(SensiblePlayer she, SeasonEndedPopup view) => BattlePassDataManager.GetAvailableRewards().Count == 0 ? she.Follow(view.ClaimButton)
        : she.Do(Deeds.ClubEnd, "", 1, () => she.Tap(view.ClaimButton), () => SensiblePlayer.Facing != view);
}

/// <summary>The club's ticket, which costs money. The player does not buy it.</summary>
public sealed class ClubTicketScreen : KnownScreen<BattlePassPurchaseMessageBox>
{
    public override Task Show(Tour tour)
    {
        ClubScreen.Begin(points: 0);
        BaseMessageBox.Open<BattlePassPurchaseMessageBox>(new PurchaseViewParam());
        return tour.Picture<BattlePassPurchaseMessageBox>(rest: 2);
    }
}

public sealed class ClubChestScreen : KnownScreen<ExtraRewardMessageBox>
{
    public override Task Show(Tour tour)
    {
        BaseMessageBox.Open<ExtraRewardMessageBox>(new ExtraRewardMessageBox.Param { Sprite = Resources.Load<Sprite>("Tokens/LootBox_2") });
        return tour.Picture<ExtraRewardMessageBox>(rest: 1);
    }
}
