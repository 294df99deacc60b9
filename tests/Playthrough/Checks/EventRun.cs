using Lumora.Events;
using Lumora.Meta;

namespace Lumora.Playthrough;

/// <summary>One run of an event, or one season of the club or the cup, as far as its record tells.</summary>
/// <param name="Start">Sets it apart from the other runs of that name.</param>
/// <param name="Steps">Those that have paid.</param>
/// <param name="IsEndSeen">She has been told how it ended.</param>
public sealed record EventRun(string Name, DateTime Start, int Steps, int AllSteps, bool IsEndSeen)
{
    /// <summary>From 1, where it has a table and the table is final.</summary>
    public int? Place { get; init; }

    public (string, DateTime) Id => (Name, Start);

    /// <summary>The last one of each, once there has been any.</summary>
    public static IEnumerable<EventRun> All => new[] { Flowers, BakeOff, Hoops, Butterflies, Picnic, Club }.Concat(Cups).OfType<EventRun>();

    private static EventRun? Flowers => CurrencyFarmingEventDataManager.Instance.Data is not { BufferedStartDate: > 0 } run ? null
        : new(run.EventId, LocalTime.FromUnixSeconds(run.BufferedStartDate), run.CurrentCheckPointIndex, CurrencyFarmingEventDataManager.CurrentConfig!.ProgressParams.CheckPoints.Count, IsTold<CurrencyFarmingEventFinishedPopup>(run.IsFinishScreenSeen));

    private static EventRun? BakeOff => MergeChallengeDataManager.Instance.Data is not { BufferedStartDate: > 0 } run ? null
        : new(run.EventId, DateTimeConverter.ToDateTime(run.BufferedStartDate), run.CurrentCheckPointIndex, MergeChallengeDataManager.CheckPoints.Count, IsTold<MergeChallengeProgressPopup>(run.IsResultShowed, MergeChallengeDataManager.IsEventCompleted));

    private static EventRun? Hoops => SpawnThrowEventDataManager.CurrentConfig is null ? null
        : new(SpawnThrowEventDataManager.EventId, SpawnThrowEventDataManager.StartTime, SpawnThrowEventManager.MilestoneNumber, SpawnThrowEventDataManager.CurrentConfig.Tasks.Count, IsTold<SpawnThrowEventPopup>(SpawnThrowEventDataManager.EndPopupShown, SpawnThrowEventDataManager.EventFinished));

    private static EventRun? Butterflies => MergeCatchEventDataManager.Window is not { } run ? null
        : new(run.EventId, run.Start, MergeCatchEventDataManager.Instance.Data.TrophyRoadData.CollectedRewardIndices.Count, MergeCatchEventManager.CurrentConfig!.TrophyRoadRewardsCount, IsTold<MergeCatchEventSeasonEndPopup>(MergeCatchEventDataManager.IsLeaderboardRewardReceived))
        {
            Place = IsTold<MergeCatchEventSeasonEndPopup>(MergeCatchEventDataManager.IsLeaderboardRewardReceived) ? MergeCatchEventManager.GetPlayerLeaderboardPlace() + 1 : null,
        };

    private static EventRun? Picnic => AdditionalGridEventDataManager.Instance.Data is not { StartTimestamp: > 0 } run ? null
        : new(run.EventId, LocalTime.FromUnixSeconds(run.StartTimestamp), run.CurrentLevel - 1, AdditionalGridEventDataManager.CurrentConfig!.Rewards.LastLevel, IsTold<AdditionalGridEventFinishedPopup>(run.IsFinishScreeSeen));

    // Its record names the next start already while it is over.
    private static EventRun? Club => BattlePassDataManager.EmptyDates ? null
        : new(BattlePassDataManager.EventId, BattlePassDataManager.EndTime - BattlePassConfig.Duration, BattlePassDataManager.PassData.LevelsProgresses.Values.Count(static level => level.IsFreeCollected), BattlePassConfig.LevelRewards.Count, IsTold<SeasonEndedPopup>(BattlePassDataManager.PassData.EndScreenShown));

    /// <summary>The seasons whose results wait. She sees them all at once.</summary>
    private static IEnumerable<EventRun> Cups => ChampionsCupEventManager.Results.Select(static (result, i) =>
        new EventRun($"HarbourCup in {ChampionsCupEventDataManager.PreviousLeagueType}", ChampionsCupEventDataManager.LastEndDate.AddMinutes(i), 0, 0, IsEndSeen: true) { Place = ChampionsCupEventManager.GetPlace(result) });

    // The next run may begin, with a new record, in the moment in which she leaves the popup.
    private static bool IsTold<T>(bool isNoted, bool isOver = true) where T : View => isNoted || (isOver && SensiblePlayer.Facing is T);
}
