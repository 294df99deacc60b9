using Lumora.Data;
using Lumora.Events;
using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Scenes;

/// <summary>The cup for scenes and tests, whatever the player's level.</summary>
public static class TrialCup
{
    /// <summary>In the middle of a week, so that nobody is too late.</summary>
    public static readonly DateTime Wednesday = new(2026, 3, 4, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>Whoever opens it so late that she must wait is let in all the same.</summary>
    public static void Open()
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.ChampionsCupEventBadge, forced: true);
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.ChampionsCupEvent, forced: true);
    }

    /// <summary>What a player reads whose cup has not opened yet.</summary>
    public static void ShowHints()
    {
        var features = FeaturesUnlockDataManager.Instance.Data.UnlockedFeatures;
        var wasOpen = features.Remove(FeatureNames.ChampionsCupEvent);
        var param = new ViewParam();
        param.Opened += () =>
        {
            if (wasOpen)
                features.Add(FeatureNames.ChampionsCupEvent);
        };
        BasePopup.Open<ChampionsCupEventInfoPopup>(param);
    }

    /// <summary>In the middle of a season, and done when she is in.</summary>
    public static Task Enter()
    {
        if (!ChampionsCupEventManager.IsRunning)
        {
            Player.SetDate(Wednesday);
            Open();
        }
        return Wait.Until(static () => ChampionsCupEventManager.IsRunning, Game.Running);
    }

    /// <summary>The most that a tap can bring.</summary>
    public static void WinWithEachTap() => ChampionsCupEventConfig.Instance.FromJson("""{ "_cupLevelsData": [{ "_cupsAmount": 10, "_parentChance": 1, "_bubbleChances": [1, 1, 1, 1, 1, 1, 1, 1, 1] }] }""");

    /// <summary>She wins this one. Then comes the popup that the main page would show.</summary>
    public static async Task EndSeason()
    {
        TownCupDataManager.Instance.Data.Score = 5000;
        Player.SetDate(ChampionsCupEventManager.EndTimeUtc.AddMinutes(1));
        await Wait.Until(static () => ChampionsCupEventManager.IsRunning && ChampionsCupEventEndAction.IsActiveAction(), Game.Running);
        await ChampionsCupEventEndAction.PerformStatic();
    }

    /// <summary>As if she had earned them on a board.</summary>
    public static void Score(int cups)
    {
        TownCupDataManager.Instance.Data.Score = cups;
        TownCupDataManager.Instance.Save();
        ChampionsCupEventManager.FetchEventData().Forget();
    }

    public static void MoveTo(LeagueType league)
    {
        TownCupDataManager.Instance.Data.League = league;
        TownCupDataManager.Instance.Save();
        ChampionsCupEventManager.FetchEventData().Forget();
    }
}
