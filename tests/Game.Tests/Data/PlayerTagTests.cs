/*
 * Tags are described as JSON with one condition that gives them and one that takes them away, and
 * Begin loads them and starts the managers. The tests then sell, watch advertisements or change
 * balances, and compare Held with the expected text of names and levels. Begin must run again
 * after a restart to bring the tags back into play.
 */
using Lumora.Data;
using Lumora.Online;

namespace Lumora.Tests;

public class PlayerTagTests : InfoPanelTest
{
    private const string Watched = """{ "TriggerName": "WatchOnce" }""";

    private static string Held => string.Join(' ', PlayerTagsDataManager.Instance.Data.Tags);

    /// <summary>Sets the tags in the settings and starts the managers as the game does. All tags have level 1. Those whose names begin with "Daily"
    /// must be earned at each launch.</summary>
    private static void Begin(params (string Name, string Enable, string Disable)[] tags)
    {
        // Enable and Disable are inserted as raw JSON, so "{}" stands for a tag that nothing takes
        // away.
        var datas = tags.Select(static tag => $$"""
            { "TagData": { "TagName": "{{tag.Name}}", "Level": 1, "ResetEachSession": {{(tag.Name.StartsWith("Daily") ? "true" : "false")}} },
              "EnableTriggerData": {{tag.Enable}}, "DisableTriggerData": {{tag.Disable}} }
            """);
        PlayerTagsConfig.Instance.FromJson($$"""{ "_datas": [{{string.Join(',', datas)}}] }""");
        // The tags start last, because their conditions ask about things such as the history of
        // advertisements.
        AnalyticsDataManager.Init();
        AdDataManager.Init();
        PlayerTagsDataManager.Init();
    }

    private static string Balance(Currency currency, int count, string dependencies = "") =>
        $$"""{ "TriggerName": "CheckBalance", "Unit": "{{currency}}", "Count": {{count}}, "Dependencies": [{{dependencies}}] }""";

    private void Watch()
    {
        DebugConfig.ShowReward = false;
        Play(() => AdsManager.ShowReward(RewardAdsPlacement.energy_refill));
    }

    /// <summary>
    /// The check at the top of the loop runs before each sale, so two sales are shown not to be
    /// enough.
    /// </summary>
    [Test]
    public void ATagForThreeSoldThingsIsHeldFromTheThirdOnAndAfterARestart()
    {
        var tag = ("Seller", """{ "TriggerName": "TokensSell", "Count": 3 }""", "{}");
        Begin(tag);
        Open("p4 p4 p4");
        for (var i = 0; i < 3; i++)
        {
            Assert.That(Held, Is.Empty);
            Select(i, 0);
            Press("Main");
            Pass(0.5);
        }
        Assert.That(Held, Is.EqualTo("Seller:1"));
        Restart();
        Begin(tag);
        Assert.That(Held, Is.EqualTo("Seller:1"));
    }

    /// <summary>
    /// The first advertisement gives both watcher tags and takes NeverWatched away. The restart
    /// drops the daily one, and NeverWatched does not return, although the condition that gives it
    /// is still met.
    /// </summary>
    [Test]
    public void ATagOfTheDayMustBeEarnedAgainAndOthersStay()
    {
        (string, string, string)[] tags = [("Watcher", Watched, "{}"), ("DailyWatcher", Watched, "{}"), ("NeverWatched", """{ "TriggerName": "LifeTime", "Count": 1 }""", """{ "TriggerName": "Watch", "Count": 1 }""")];
        Begin(tags);
        Assert.That(Held, Is.EqualTo("NeverWatched:1"));
        Watch();
        Assert.That(Held, Is.EqualTo("Watcher:1 DailyWatcher:1"));
        RestartAndOpen();
        Begin(tags);
        Assert.That(Held, Is.EqualTo("Watcher:1"), "and what took the third one away still holds");
        Watch();
        Assert.That(Held, Is.EqualTo("Watcher:1 DailyWatcher:1"));
    }

    /// <summary>
    /// Saver needs 10 bucks and the tag Rich. It is due at once but has to wait until 5 gems bring
    /// Rich, and the bucks are then checked again: with 9 left it is not given.
    /// </summary>
    [TestCase(false, "Rich:1 Saver:1")]
    [TestCase(true, "Rich:1")]
    public void ATagThatWaitsForAnotherAsksOnceMoreWhetherItIsStillDue(bool spends, string held)
    {
        var changes = new List<string>();
        PlayerTagsDataManager.TagAdded += tag => changes.Add($"{tag}");
        Begin(("Saver", Balance(Currency.Bucks, 10, """{ "TagName": "Rich", "Level": 1 }"""), "{}"), ("Rich", Balance(Currency.Gems, 5), "{}"));
        Bucks = 10;
        Assert.That(Held, Is.Empty);
        if (spends)
            Bucks = 9;
        Gems = 5;
        // The log of added tags must equal the held ones, so each was added once, and Rich came
        // first although Saver is listed before it.
        Assert.That((Held, string.Join(' ', changes)), Is.EqualTo((held, held)));
        Gems = 4;
        // Losing Rich does not take Saver away: the dependency matters when a tag is given, not
        // afterwards.
        Assert.That(Held, Is.EqualTo(held.Replace("Rich:1", "").Trim()));
    }

    /// <summary>Checks conditions on advertisements for a player who has played on 1, 2, 3 and 5 March. The arguments are pairs of a day in March and
    /// its number of advertisements.</summary>
    [TestCase("ADFrequency", 3, 1, 3, 3, 4, 5, 4)]
    [TestCase("LastADs", 0, 5, 1)]
    [TestCase("LastADs", 1, 2, 9, 3, 1)]
    [TestCase("LastADs", 31, 4, 1)]
    [TestCase("LastADs", 0)]
    public void TheHistoryOfAdsIsReadByDaysPlayed(string trigger, int value, params int[] adsByDay)
    {
        PlayerDataManager.Instance.Data.ActiveDaysHistory = [.. ((int[])[1, 2, 3, 5]).Select(static day => new DateTime(2026, 3, day))];
        foreach (var pair in adsByDay.Chunk(2))
            AdDataManager.AdsHistory[new(2026, 3, pair[0])] = pair[1];
        // The condition fires at the expected value and not at one more, which pins the number
        // down exactly.
        Assert.That(((int[])[value, value + 1]).Select(count => ObserverTriggerHandlersFactory.GetHandler(new() { TriggerName = trigger, Count = count })!.IsFired), Is.EqualTo([true, false]));
    }

    /// <summary>
    /// Names must match exactly, so "bucks" is no currency, and a number is refused as a slot type
    /// although enum parsing in .NET would normally accept one.
    /// </summary>
    [TestCase("""{ "TriggerName": "Watches" }""", "[ObserverTriggerHandlersFactory] Cant find trigger Watches")]
    [TestCase("""{ "TriggerName": "CheckBalance", "Unit": "bucks" }""", "Cant Parse Currency bucks")]
    [TestCase("""{ "TriggerName": "CompleteTask_Overall", "Unit": "1" }""", "Cant parse slot type 1")]
    [TestCase("""{ "TriggerName": "CompleteTask_BySession", "Unit": "" }""", "Cant parse slot type ")]
    public void ATagThatCannotBeReadIsNeverGivenAndSaysSoOnce(string enable, string line)
    {
        Begin(("Odd", enable, "{}"));
        // Changes the balance after the start to give the broken tag another chance; the line must
        // still be logged just once.
        Bucks = 100;
        Assert.That((Held, Run.Log.Count(entry => entry.Text == line)), Is.EqualTo(("", 1)));
    }

    /// <summary>
    /// A condition without a handler could never fire, so this checks the game's own settings for
    /// names that are not known.
    /// </summary>
    [Test]
    public void EveryTagOfTheGameCanBeGiven() =>
        Assert.That(PlayerTagsConfig.Datas.Where(static data => ObserverTriggerHandlersFactory.GetHandler(data.EnableTriggerData) is null), Is.Empty);
}
