using Lumora.Data;
using Lumora.Events;
using Lumora.House;
using Lumora.Merge;

namespace Lumora.Scenes;

/// <summary>Runs the bake-off by its settings and the clock.</summary>
public static class TrialBakeOff
{
    /// <summary>Its card in the strip of the main board.</summary>
    public static MergeChallengeTaskElement? Card => GameService.MainGameContainer.GameController?.GetMechanics<TasksMechanics>()?.MergeChallengeTaskElement;

    /// <summary>Its first run begins today, and at once: nothing of it is downloaded.</summary>
    /// <param name="minutes">Its run ends in so many, unless the day has just begun.</param>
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
    /// <summary>The next prize can be taken.</summary>
    public static void Reach() => Earn(Math.Max(0, MergeChallengeDataManager.GetCurrentCheckpointPrice() - MergeChallengeDataManager.CollectedCurrency));

    /// <summary>So many prizes. With the last one his card goes.</summary>
    public static void Take(int steps)
    {
        while (MergeChallengeDataManager.CurrentCheckPointIndex < steps)
        {
            Reach();
            MergeChallengeDataManager.CollectCurrentCheckPoint();
        }
    }

    /// <summary>By the clock, which all else hears of too.</summary>
    public static void SkipToTheEnd() => Clock.SetUtcNow(Clock.UtcNow + MergeChallengeDataManager.TimeLeft);
}
