using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;

namespace Lumora.Playthrough;

public sealed class BakeOffPlay : EventPlay
{
    public override IEnumerable<EventRun> Runs => MergeChallengeDataManager.Instance.Data is not { BufferedStartDate: > 0 } run ? [] :
    [
        new(run.EventId, DateTimeConverter.ToDateTime(run.BufferedStartDate), run.CurrentCheckPointIndex, MergeChallengeDataManager.CheckPoints.Count,
            IsTold<MergeChallengeProgressPopup>(run.IsResultShowed, MergeChallengeDataManager.IsEventCompleted)),
    ];

    public override Task Begin()
    {
        BakeOffStartScreen.Begin();
        MergeChallengeDataManager.OnStartPopupShown();
        return Task.CompletedTask;
    }
}

/// <summary>The popup at the start of the bake-off. The player follows its button to the board.</summary>
public sealed class BakeOffStartScreen : KnownScreen<MergeChallengeStartPopup>
{
    public override async Task Show(Tour tour)
    {
        Begin();
        await tour.OpenPopup<MergeChallengeStartPopup>(rest: 2);
        await tour.She.Leave(BasePopup.Get<MergeChallengeStartPopup>()!);
    }

    protected override Task Play(SensiblePlayer she, MergeChallengeStartPopup view) => she.Follow(view.BeginButton);

    internal static void Begin()
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.MergeChallenge, forced: true);
        // The event's start may have been put off, so its dates are read again.
        MergeChallengeDataManager.Init();
    }
}

public sealed class BakeOffAwaitedScreen : KnownScreen<MergeChallengeComingSoonPopup>
{
    /// <summary>Moves the start of the bake-off ahead, because this popup opens only before it.</summary>
    public override async Task Show(Tour tour)
    {
        var start = MergeChallengeConfig.GlobalParams.StartTime;
        SetStart(Clock.Now.TimeOfDay + TimeSpan.FromHours(5));
        BakeOffStartScreen.Begin();
        await tour.OpenPopup<MergeChallengeComingSoonPopup>(rest: 2);
        await tour.She.Leave(BasePopup.Get<MergeChallengeComingSoonPopup>()!);
        SetStart(start);

        static void SetStart(TimeSpan time) => Json.Overwrite(MergeChallengeConfig.GlobalParams, $$"""{ "_startTime": "{{time:c}}" }""");
    }

    protected override Task Play(SensiblePlayer she, MergeChallengeComingSoonPopup view) => she.Leave(view);
}

public sealed class BakeOffProgressScreen : KnownScreen<MergeChallengeProgressPopup>
{
    /// <summary>The player's move on the board: takes a prize of the bake-off that has been reached. Null if there is none.</summary>
    public static Task? Tend(SensiblePlayer she, TasksMechanics strip)
    {
        return strip is { MergeChallengeTaskElement: { CanBeCollected: true } card, CanBeUpdated: true } && !SensiblePlayer.IsHeldUp ? Take() : null;

        async Task Take()
        {
            var step = MergeChallengeDataManager.CurrentCheckPointIndex;
            await she.ScrollTo(card, strip.TaskList);
            await she.Do(Deeds.BakeOffPrize, card.Name, 1, () => she.Tap(card.CollectButton), () => MergeChallengeDataManager.CurrentCheckPointIndex > step);
        }
    }

    public override async Task Show(Tour tour)
    {
        BakeOffStartScreen.Begin();
        MergeChallengeDataManager.OnStartPopupShown();
        Earn(MergeChallengeDataManager.GetCurrentCheckpointPrice() / 3);
        await tour.She.PlayUntil(static () => SensiblePlayer.Facing is MergePage);
        var strip = GameService.MainGameContainer.GameController!.GetMechanics<TasksMechanics>()!;
        await tour.She.ScrollTo(strip.MergeChallengeTaskElement!, strip.TaskList);
        await tour.Picture<MergePage>("bake-off", rest: 2.5);
        Earn(MergeChallengeDataManager.GetCurrentCheckpointPrice());
        await tour.Picture<MergePage>("bake-off-price", rest: 4);
        Take(3);
        Earn(200);
        await Open(tour, "third", new());
        Take(4);
        await Open(tour, "fourth", new() { ShouldPlayNewCheckpointAnimation = true });
        Take(10);
        await Open(tour, "last", new());
    }

    protected override Task Play(SensiblePlayer she, MergeChallengeProgressPopup view) => she.Leave(view);

    private static async Task Open(Tour tour, string name, MergeChallengeProgressPopup.Param param)
    {
        await tour.OpenPopup<MergeChallengeProgressPopup>(name, rest: 3, param: param);
        await tour.She.Leave(BasePopup.Get<MergeChallengeProgressPopup>()!);
    }

    private static void Earn(int bucks) => MergeChallengeDataManager.Count(MergeChallengeConfig.ProgressBarParams.CollectableCurrency, bucks);

    private static void Take(int steps)
    {
        while (MergeChallengeDataManager.CurrentCheckPointIndex < steps)
            if (!MergeChallengeDataManager.CollectCurrentCheckPoint())
                Earn(MergeChallengeDataManager.GetCurrentCheckpointPrice() - MergeChallengeDataManager.CollectedCurrency);
    }
}
