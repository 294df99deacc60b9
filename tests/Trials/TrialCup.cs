using Lumora.Data;
using Lumora.Events;
using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Trials;

/// <summary>Runs the cup for scenes and tests, whatever the player's level.</summary>
public static class TrialCup
{
    /// <summary>A date in the middle of a week, when it is not too late to enter the cup.</summary>
    public static readonly DateTime Wednesday = new(2026, 3, 4, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>Opens the cup, even if it is so late in the week that the player would have to wait.</summary>
    public static void Open()
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.ChampionsCupEventBadge, forced: true);
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.ChampionsCupEvent, forced: true);
    }

    /// <summary>Opens the popup that explains the cup to a player who has not unlocked it yet.</summary>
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

    /// <summary>Enters the cup in the middle of a season, and is done when the player takes part.</summary>
    public static Task Enter()
    {
        if (!ChampionsCupEventManager.IsRunning)
        {
            Player.SetDate(Wednesday);
            Open();
        }
        return Wait.Until(static () => ChampionsCupEventManager.IsRunning, Game.Running);
    }

    /// <summary>Makes every tap on a generator bring the most cups.</summary>
    public static void WinWithEachTap() => ChampionsCupEventConfig.Instance.FromJson("""{ "_cupLevelsData": [{ "_cupsAmount": 10, "_parentChance": 1, "_bubbleChances": [1, 1, 1, 1, 1, 1, 1, 1, 1] }] }""");

    /// <summary>Ends a season of the cup that the player wins, and opens the popup that the main page would show.</summary>
    public static async Task EndSeason()
    {
        TownCupDataManager.Instance.Data.Score = 5000;
        Player.SetDate(ChampionsCupEventManager.EndTimeUtc.AddMinutes(1));
        await Wait.Until(static () => ChampionsCupEventManager.IsRunning && ChampionsCupEventEndAction.IsActiveAction(), Game.Running);
        await ChampionsCupEventEndAction.PerformStatic();
    }

    /// <summary>Sets the player's cups, as if they had been earned on a board.</summary>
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
