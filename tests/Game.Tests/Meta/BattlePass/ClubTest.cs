/*
 * Sets up the club that the quest and season tests share: a fixed time, small settings with easy
 * sums, and helpers to move the clock and start the game again. A test may fill Settings, then
 * calls Begin, which loads the configuration and initialises the club, and later Relaunch, which
 * restarts the game and calls Begin again.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Scenes;
using Lumora.Shop;
using Club = Lumora.Meta.BattlePassDataManager;

namespace Lumora.Tests;

/// <summary>A Lantern Club of four levels, whose first season begins on 2 March. The calendar has windows from 20 March and 19 April.</summary>
public abstract class ClubTest : BoardTest
{
    protected static readonly DateTime Noon = new(2026, 3, 2, 12, 0, 0);

    protected static IEnumerable<string> Quests => Club.TasksData!.Blocks.SelectMany(static block => block.Tasks).Select(static quest => quest.SaveId);
    /// <summary>
    /// Counts a stall wherever it can be: on the board, in storage or still waiting among the task
    /// rewards.
    /// </summary>
    protected static int Stalls => Saved.GetTokens().Concat(Saved.StoredTokens).Count(static token => token.Type == Club.TokenType)
        + GameService.MainGameContainer.TaskRewardsDataManager.Rewards.Count(static reward => reward.TokenType == Club.TokenType);

    /// <summary>The club's settings in JSON, on top of those that all these tests have. Each launch reads them.</summary>
    protected string Settings { get; set; } = "{}";

    [SetUp]
    public void BeginAtNoon()
    {
        Settings = "{}";
        // The zone is set first because SetNow converts through it, and a test may have left
        // another one behind.
        Clock.Zone = TimeZoneInfo.Utc;
        SetNow(Noon);
    }

    /// <summary>Starts the club as a start of the game does.</summary>
    protected void Begin()
    {
        BattlePassConfig.Instance.FromJson("""
            { "_duration": 28, "_startTime": "00:00", "_energyRefillAmount": 100, "_energyScaleBonus": 20, "_extraReward": { "Likes": 100, "PremiumReward": { "Rewards": [{ "TokenType": "LootBox" }] } },
              "_levels": [
                { "Level": 0, "FreeReward": { "Rewards": [{ "Currency": "Gems", "CurrencyAmount": 2 }] }, "PremiumReward": { "Rewards": [{ "Currency": "Gems", "CurrencyAmount": 10 }] } },
                { "Level": 1, "Likes": 100, "FreeReward": { "Rewards": [{ "Currency": "Gems", "CurrencyAmount": 3 }, { "TokenType": "Battery" }] } },
                { "Level": 2, "Likes": 150 }, { "Level": 3, "Likes": 200 }],
              "_tasks": { "GrindTasks": [{ "TicketType": "SpendGems", "Condition": 5, "Reward": 10 }], "DailyTasks": null, "BonusTasks": null, "PremiumTasks": null } }
            """);
        // Applied after the base settings, so a test's values win and those it leaves out stay.
        BattlePassConfig.Instance.FromJson(Settings);
        CalendarConfig.Instance.FromJson("""{ "_eventsDates": [{ "_id": "LanternClub", "_dates": [["01.11.2025", "28.11.2025"], ["20.03.2026", "16.04.2026"], ["19.04.2026", "16.05.2026"]] }] }""");
        PurchaseManager.Init();
        TrialFeatures.Unlock(FeatureNames.Calendar, FeatureNames.BattlePass);
        // Comes last, since the club reads the settings, calendar, products and unlocked features
        // prepared above.
        Club.Init();
    }

    /// <summary>
    /// Moves the clock by the given time, back if it is negative. Settings are read again, so a
    /// test changes them before this call.
    /// </summary>
    protected void Relaunch(TimeSpan away = default)
    {
        Restart(away);
        StandUp();
        Begin();
    }

    /// <summary>Sets the clock to a local time.</summary>
    protected static void SetNow(DateTime now) => Clock.SetUtcNow(TimeZoneInfo.ConvertTimeToUtc(DateTime.SpecifyKind(now, DateTimeKind.Unspecified), Clock.Zone));

    protected static void SpendGems(int amount) => PlayerDataManager.Spend(amount, Currency.Gems, GamePlacement.Setup, CurrencyBarUpdateType.None);
}
