/*
 * Checks how a level is put together from tickets and pools, without opening the page. Configure
 * replaces the shipped configuration with a small one that has two sound tickets and two broken
 * ones. The tests then set what was viewed or completed through TikTokDataManager, ask
 * TikTokLevelModelGenerator or TikTokManager for a level, and compare tickets, spending and
 * errors.
 */
using Lumora.MiniGames;
using static Lumora.MiniGames.TikTokDataManager;

namespace Lumora.Tests;

public class TrendLevelTests : GameTest
{
    /// <summary>
    /// NUnit by default runs the tests of a class on one instance, so the list is emptied before
    /// each test.
    /// </summary>
    private readonly List<string> _spent = [];

    /// <summary>
    /// Trend names and keys pair up by position: "Plain" has an empty key and keeps its name, while
    /// "Other" is shown by its key as "Yoga pose". Ticket Lost names a pool that does not exist,
    /// and pool Dull has no wrong video.
    /// </summary>
    [SetUp]
    public void Configure()
    {
        _spent.Clear();
        TikTokStorage.Instance.FromJson("""
            { "_fakeTrends": ["Plain", "Other"], "_fakeTrendsKeys": ["", "TikTok/Yoga_pose"],
              "_tickets": [{ "_id": "A", "_poolId": "Small" }, { "_id": "B", "_poolId": "Large" }, { "_id": "Lost", "_poolId": "Nowhere" }, { "_id": "Dull", "_poolId": "Dull" }],
              "_poolConfigs": [
                { "_id": "Small", "_correctItems": [{ "_trend": "Fishing", "_variation": "Fishing/Boot" }], "_incorrectItems": [{ "_trend": "Suitcase", "_variation": "Suitcase/Pack" }] },
                { "_id": "Large", "_correctItems": [{ "_trend": "Bigbubbles", "_trendKey": "TikTok/Bigbubbles", "_variation": "Bubbles/Float" }, { "_trend": "Yoga_pose", "_variation": "Yoga/Nest" }],
                  "_incorrectItems": [{ "_trend": "Suitcase", "_variation": "Suitcase/Pack" }] },
                { "_id": "Dull", "_correctItems": [{ "_trend": "Fishing", "_variation": "Fishing/Boot" }] }] }
            """);
        TikTokManager.TicketSpended += ticket => _spent.Add(ticket.ID);
    }

    /// <summary>
    /// Yoga-Nest was viewed last, so only Bubbles-Float may be asked for. Twenty rounds guard
    /// against a lucky draw, and the order is left open.
    /// </summary>
    [Test]
    public void ALevelAsksForOneOfTwoVideosBelowThreeTrends()
    {
        GainTicket("B");
        SetLastViewed("Large", "Yoga-Nest");
        for (var i = 0; i < 20; i++)
        {
            var level = TikTokLevelModelGenerator.GenerateNext()!;
            Assert.That(level.Trends, Is.EquivalentTo(new TikTokTrendData[] { new("Plain", false), new("Yoga pose", false), new("Giant bubbles", true) }));
            Assert.That(level.Choices.Select(static choice => (choice.Id, choice.IsCorrect)), Is.EquivalentTo([("Bubbles-Float", true), ("Suitcase-Pack", false)]));
        }
        SetCompleted("Large", "Bubbles-Float");
        Assert.That(TikTokLevelModelGenerator.GenerateNext()!.Choices.First(static choice => choice.IsCorrect).Id, Is.EqualTo("Yoga-Nest"), "the last one left comes again");
        Assert.That((Tickets.Count, _spent), Is.EqualTo((1, new List<string>())), "asking costs nothing");
    }

    [Test]
    public void TicketsWithoutAVideoLeftAreSpentOnTheWay()
    {
        GainTicket("A");
        GainTicket("B");
        // Fishing/Boot is the only right video of ticket A; listed as a replacement it no longer
        // counts, so A is spent and B supplies the level.
        TikTokReplacement.Instance.FromJson("""{ "_replacements": ["Fishing/Boot"] }""");
        Assert.That((TikTokLevelModelGenerator.GenerateNext()!.Ticket.ID, string.Join(' ', _spent)), Is.EqualTo(("B", "A")));

        // With both videos of the large pool completed, B is spent as well, and the result is null
        // with one error.
        SetCompleted("Large", "Bubbles-Float");
        SetCompleted("Large", "Yoga-Nest");
        Assert.That((TikTokLevelModelGenerator.GenerateNext(), Tickets.Count), Is.EqualTo(((TikTokLevelModel?)null, 0)));
        Assert.That(Run.Errors.Single(), Does.Contain("There isn't any uncompleted tiktoks"));
    }

    [TestCase("Unheard", "Ticket not found")]
    [TestCase("Lost", "Tiktok pool with ID [Nowhere] not found")]
    [TestCase("Dull", "Wrong tiktok not found in pool [Dull]")]
    public void WithoutALevelThereIsOneErrorAndTheTicketStays(string ticket, string fault)
    {
        // This is GainTicket of TikTokDataManager, which stores even an unknown ID; the one in
        // TikTokManager would refuse "Unheard", as the last test shows.
        GainTicket(ticket);
        Assert.That((TikTokManager.TryRunTiktok(), Tickets.Count), Is.EqualTo((false, 1)));
        Assert.That(Run.Errors.Single(), Does.Contain(fault));
    }

    [Test]
    public void AnUnknownTicketIsNotGained()
    {
        TikTokManager.GainTicket("Unheard");
        Assert.That(HasTickets, Is.False);
        Assert.That(Run.Errors.Single(), Does.Contain("TicTok not found for ticket [Unheard]"));
    }
}
