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
    /// <summary>What the steps pay in currencies, and as what that is reported. Things for the board are not among it.</summary>
    public (GamePlacement Source, IEnumerable<(int Step, Currency Currency, int Amount)> All) Prizes { get; init; } = (default, []);

    public (string, DateTime) Id => (Name, Start);

    /// <summary>The last one of each, once there has been any.</summary>
    public static IEnumerable<EventRun> All => new[] { Flowers, BakeOff, Hoops, Butterflies, Picnic, Club }.Concat(Cups).OfType<EventRun>();

    private static EventRun? Flowers
    {
        get
        {
            if (CurrencyFarmingEventDataManager.Instance.Data is not { BufferedStartDate: > 0 } run)
                return null;
            var steps = CurrencyFarmingEventDataManager.CurrentConfig!.ProgressParams.CheckPoints;
            return new(run.EventId, LocalTime.FromUnixSeconds(run.BufferedStartDate), run.CurrentCheckPointIndex, steps.Count, IsTold<CurrencyFarmingEventFinishedPopup>(run.IsFinishScreenSeen))
            {
                Prizes = (GamePlacement.CurrencyFarming, steps.Where(static step => step.Value.HasCurrencyReward).Select(static step => (step.Key, step.Value.CurrencyReward.Currency, step.Value.CurrencyReward.Amount))),
            };
        }
    }

    private static EventRun? BakeOff => MergeChallengeDataManager.Instance.Data is not { BufferedStartDate: > 0 } run ? null
        : new(run.EventId, DateTimeConverter.ToDateTime(run.BufferedStartDate), run.CurrentCheckPointIndex, MergeChallengeDataManager.CheckPoints.Count,
            IsTold<MergeChallengeProgressPopup>(run.IsResultShowed, MergeChallengeDataManager.IsEventCompleted));

    private static EventRun? Hoops => SpawnThrowEventDataManager.CurrentConfig is not { } config ? null
        : new(config.EventId, SpawnThrowEventDataManager.StartTime, SpawnThrowEventManager.MilestoneNumber, config.Tasks.Count,
            IsTold<SpawnThrowEventPopup>(SpawnThrowEventDataManager.EndPopupShown, SpawnThrowEventDataManager.EventFinished))
        {
            Prizes = (GamePlacement.BasketballEventReward, config.Tasks.Select(static (step, i) => (i + 1, step.Reward.Currency, step.Reward.CurrencyAmount))),
        };

    private static EventRun? Butterflies
    {
        get
        {
            if (MergeCatchEventDataManager.Window is not { } run)
                return null;
            var (config, isOver) = (MergeCatchEventManager.CurrentConfig!, IsTold<MergeCatchEventSeasonEndPopup>(MergeCatchEventDataManager.IsLeaderboardRewardReceived));
            return new(run.EventId, run.Start, MergeCatchEventDataManager.Instance.Data.TrophyRoadData.CollectedRewardIndices.Count, config.TrophyRoadRewardsCount, isOver)
            {
                Place = isOver ? MergeCatchEventManager.GetPlayerLeaderboardPlace() + 1 : null,
                Prizes = (GamePlacement.ButterflyEventTrophyRoad, Enumerable.Range(1, config.TrophyRoadRewardsCount)
                    .Select(step => (Step: step, Prize: config.GetTrophyRoadLevelConfig(step - 1)!.FreeReward)).Where(static step => step.Prize.HasCurrencyReward)
                    .Select(static step => (step.Step, step.Prize.CurrencyReward.Currency, step.Prize.CurrencyReward.Amount))),
            };
        }
    }

    private static EventRun? Picnic
    {
        get
        {
            if (AdditionalGridEventDataManager.Instance.Data is not { StartTimestamp: > 0 } run)
                return null;
            var steps = AdditionalGridEventDataManager.CurrentConfig!.Rewards;
            return new(run.EventId, LocalTime.FromUnixSeconds(run.StartTimestamp), run.CurrentLevel - 1, steps.LastLevel, IsTold<AdditionalGridEventFinishedPopup>(run.IsFinishScreeSeen))
            {
                Prizes = (GamePlacement.SecondField_Reward, steps.Checkpoints.Select(static step => (step.Key, step.Value.MainReward.CurrencyReward.Currency, step.Value.MainReward.CurrencyReward.Amount))),
            };
        }
    }

    // Its record names the next start already while it is over.
    private static EventRun? Club => BattlePassDataManager.EmptyDates ? null
        : new(BattlePassDataManager.EventId, BattlePassDataManager.EndTime - BattlePassConfig.Duration,
            // Its end pays the rest.
            SensiblePlayer.Facing is SeasonEndedPopup ? BattlePassConfig.LevelRewards.Count(static level => level.Level <= BattlePassDataManager.GetReachedLevel())
                : BattlePassDataManager.PassData.LevelsProgresses.Values.Count(static level => level.IsFreeCollected),
            BattlePassConfig.LevelRewards.Count, IsTold<SeasonEndedPopup>(BattlePassDataManager.PassData.EndScreenShown))
        {
            Prizes = (GamePlacement.BattlePassLevel, BattlePassConfig.LevelRewards.SelectMany(static (level, i) => level.FreeReward.Rewards.Select(prize => (i + 1, prize.Currency, prize.CurrencyAmount)))),
        };

    /// <summary>The seasons whose results wait. She sees them all at once.</summary>
    private static IEnumerable<EventRun> Cups => ChampionsCupEventManager.Results.Select(static (result, i) =>
        new EventRun($"HarbourCup in {ChampionsCupEventDataManager.PreviousLeagueType}", ChampionsCupEventDataManager.LastEndDate.AddMinutes(i), 0, 0, IsEndSeen: true) { Place = ChampionsCupEventManager.GetPlace(result) });

    public int Paid(Currency currency) => Prizes.All.Where(prize => prize.Currency == currency && prize.Step <= Steps).Sum(static prize => prize.Amount);

    // The next run may begin, with a new record, in the moment in which she leaves the popup.
    private static bool IsTold<T>(bool isNoted, bool isOver = true) where T : View => isNoted || (isOver && SensiblePlayer.Facing is T);
}
