using Lumora.Data;
using Lumora.Events;
using Lumora.House;
using Lumora.Merge;

namespace Lumora.Scenes;

/// <summary>Runs the bake-off by changing its settings and the clock.</summary>
public static class TrialBakeOff
{
    /// <summary>The bake-off's card in the order strip of the main board, or null.</summary>
    public static MergeChallengeTaskElement? Card => GameService.MainGameContainer.GameController?.GetMechanics<TasksMechanics>()?.MergeChallengeTaskElement;

    /// <summary>Starts the first run of the bake-off today. It begins at once, because nothing of it is downloaded.</summary>
    /// <param name="minutes">The minutes until the run ends, unless the day has just begun.</param>
    public static void Start(int? minutes = null)
    {
        if (minutes is { } few && Clock.Now.Hour > 0)
        {
            var duration = 1 + few / 60;
            Json.Overwrite(MergeChallengeConfig.GlobalParams, $$"""{ "_startTime": "{{Clock.Now.TimeOfDay.Add(TimeSpan.FromMinutes(few - duration * 60)):hh\:mm\:ss}}", "_duration": {{duration}} }""");
        }
        if (!StartupManager.IsInitedOnce)
        {
            // Without a room there are no prices.
            if (RoomManager.CurrentRoom == Room.Placeholder)
                HouseDataManager.SetCurrentRoom(Room.Hall);
            MergeChallengeDataManager.Init();
        }
        TrialFeatures.Unlock(FeatureNames.MergeChallenge);
    }

    public static void Earn(int bucks) => MergeChallengeDataManager.Count(Currency.Bucks, bucks);
    /// <summary>Earns enough bucks for the next prize of the bake-off.</summary>
    public static void Reach() => Earn(Math.Max(0, MergeChallengeDataManager.GetCurrentCheckpointPrice() - MergeChallengeDataManager.CollectedCurrency));

    /// <summary>Takes prizes of the bake-off until so many are collected. With the last one its card leaves the order strip.</summary>
    public static void Take(int steps)
    {
        while (MergeChallengeDataManager.CurrentCheckPointIndex < steps)
        {
            Reach();
            MergeChallengeDataManager.CollectCurrentCheckPoint();
        }
    }

    /// <summary>Moves the clock to the end of the bake-off's run. Everything else hears of the leap too.</summary>
    public static void SkipToTheEnd() => Clock.SetUtcNow(Clock.UtcNow + MergeChallengeDataManager.TimeLeft);
}
