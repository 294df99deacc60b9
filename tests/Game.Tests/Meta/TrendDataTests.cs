/*
 * Checks the tickets and video pools of the mini game's data, using Restart to prove that the
 * state was saved and not just kept in memory.
 */
using Lumora.MiniGames;
using static Lumora.MiniGames.TikTokDataManager;

namespace Lumora.Tests;

public class TrendDataTests : GameTest
{
    [Test]
    public void TicketsKeepTheirOrderAndRepeatsUntilTheSettingsDropThem()
    {
        var changes = 0;
        TikTokTokensAmountChanged += () => changes++;
        SpendTicket("A");
        Assert.That((Ticket, changes), Is.EqualTo(("", 0)));
        foreach (var id in (string[])["A", "Gone", "B", "A", "Gone"])
            GainTicket(id);
        SpendTicket("A");
        // Five gains and one spending. The attempt without a ticket raised nothing.
        Assert.That(changes, Is.EqualTo(6));

        Restart();
        // Spending took only the first A; the second stays in its place.
        Assert.That(Tickets, Is.EqualTo(["Gone", "B", "A", "Gone"]));
        TikTokStorage.Instance.FromJson("""{ "_tickets": [{ "_id": "A" }, { "_id": "B" }] }""");
        RemoveNotExistedTickets();
        Restart();
        Assert.That(Tickets, Is.EqualTo(["B", "A"]));
    }

    [Test]
    public void TheLastCorrectVideoThatIsNotWithdrawnFinishesItsPool()
    {
        SetCompleted("Dances", "Hop-1");
        SetLastViewed("Dances", "Fall");
        Restart();
        // The slash in a variation stands for the dash in an id. Hop-1 is done since before the
        // restart and Old is withdrawn, so Hop-2 alone is missing, and neither a video outside the
        // pool nor an unknown pool may finish it.
        TikTokStorage.Instance.FromJson("""{ "_poolConfigs": [{ "_id": "Dances", "_correctItems": [{ "_variation": "Hop/1" }, { "_variation": "Hop/2" }, { "_variation": "Old" }] }] }""");
        TikTokReplacement.Instance.FromJson("""{ "_replacements": ["Old"] }""");
        List<string> finished = [];
        PoolCompleted += pool => finished.Add(pool.ID);

        SetCompleted("Dances", "Fall");
        SetCompleted("Unknown", "Hop-2");
        Assert.That(finished, Is.Empty);
        SetCompleted("Dances", "Hop-2");
        Assert.That(finished, Is.EqualTo(["Dances"]));
        Assert.That(GetLastViewedId("Dances"), Is.EqualTo("Fall"));
    }
}
