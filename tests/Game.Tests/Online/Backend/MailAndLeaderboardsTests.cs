/*
 * Tests the game's fetching of leaderboards and mail by the requests that the server records, with
 * their times. Server.Trouble makes chosen requests fail by giving a status for their line, and
 * null lets them through. Mails are put straight into the server, so the game learns of them with
 * its next fetch.
 */
using Lumora.Online;

namespace Lumora.Tests;

public class MailAndLeaderboardsTests : ServedGameTest
{
    private sealed class Prize
    {
        public int Place;
    }

    /// <summary>
    /// The game asks at about 0, 5 and 10 s and gets a 200 that does not bring the list. The fourth
    /// request succeeds and ends the asking, hence three gaps even after another minute. The
    /// failures are reported once.
    /// </summary>
    [Test]
    public void TheLeaderboardsAreAskedForEveryFiveSecondsUntilTheyCome()
    {
        Server.Trouble = static line => line == "GET leaderboards/list" ? 200 : null;
        ExpectedErrors.Add("[Backend] ");
        var cup = LeaderboardsService.GetLeaderboard("harbour_cup");
        Pass(14);
        Assert.That((cup.IsCompleted, Run.Errors.Count()), Is.EqualTo((false, 1)));

        Server.Trouble = null;
        Pass(60);
        Assert.That(Gaps("GET leaderboards/list"), Is.EqualTo([5, 5, 5]).Within(0.6));
        Assert.That(cup.Result!.start_time, Does.EndWith("Z"));
        Assert.That(cup.Result.reset!.Schedule, Is.EqualTo("0 0 * * 1"));
        // Ids are compared with regard to case, so this one has no board.
        Assert.That(LeaderboardsService.GetLeaderboard("Harbour_Cup").Result, Is.Null);
    }

    [Test]
    public void MailIsFetchedEveryTwoMinutesAndClaimedOneAfterTheOther()
    {
        Pass(5);
        Assert.That(MailService.Mails, Is.Empty);
        List<string> ids = [Send("""{ "Place": 3 }"""), Send("")];
        Pass(120);
        Assert.That(MailService.Mails!.Select(static mail => (mail.code, mail.GetAttachment<Prize>()?.Place)), Is.EqualTo([(-1020, 3), (-1020, (int?)null)]));

        MailService.ClaimMailRewards([ids[1], "unknown", ids[0]]);
        Assert.That(MailService.Mails!.All(static mail => mail.claimed));
        // The mails show as claimed at once, but the second request waits for the first. The
        // unknown id is logged and sends nothing.
        Assert.That(Claims, Is.EqualTo([$"PUT mails/{ids[1]}/claimed"]));
        Pass(120);

        Assert.That(Claims, Is.EqualTo([$"PUT mails/{ids[1]}/claimed", $"PUT mails/{ids[0]}/claimed"]));
        Assert.That(Lines, Does.Contain("Mail with id unknown not found"));
        // Three fetches in about 245 s, so claiming does not cause another one.
        Assert.That(Gaps("GET mails/list"), Is.EqualTo([120, 120]).Within(0.6));
    }

    [TestCase("PUT")]
    [TestCase("GET")]
    public void APaidMailNeverShowsAsOpenAgain(string failing)
    {
        Pass(5);
        var id = Send("{}");
        MailService.FetchMails();
        Pass(1);
        Server.Trouble = line => line.StartsWith($"{failing} mails") ? 500 : null;
        MailService.FetchMails();
        Pass(1);
        // A failed fetch drops the list, so in that case the claim is made without any mails at
        // hand.
        Assert.That(MailService.Mails is null, Is.EqualTo(failing == "GET"));
        MailService.ClaimMailRewards([id]);
        Pass(1);
        Assert.That(Run.Errors.Single(), Does.StartWith("[Backend] "));

        Server.Trouble = null;
        Restart();
        Run.Play(static () => Wait.Until(static () => MailService.Mails is not null, Game.Running));
        // The claim has outlived the restart, and a moment later the server knows of it too.
        Assert.That(MailService.Mails!.Single().claimed);
        Pass(1);
        Assert.That(Server.Ask("GET mails/list", Server.LogIn(BackendManager.DeviceId)).Body, Does.Contain("\"claimed\":true"));
    }

    /// <summary>
    /// Unescaped, "mails/../claimed" would collapse to "claimed". The pattern allows a single path
    /// segment for the id.
    /// </summary>
    [TestCase("../../account?")]
    [TestCase("..")]
    public void AMailsIdCannotLeadToAnotherRoute(string id)
    {
        Pass(2);
        ExpectedErrors.Add("404");
        Run.Play(() => BackendManager.ClaimMail(id));
        Assert.That(Server.Requests.Last().Line, Does.Match("^PUT mails/[^/]+/claimed$"));
    }

    private IEnumerable<string> Claims => Server.Requests.Select(static request => request.Line).Where(static line => line.EndsWith("/claimed"));

    /// <summary>
    /// Needs a logged-in player, so tests let some time pass first.
    /// </summary>
    private string Send(string attachment) => Server.Mails.Send(BackendManager.UserId!, -1020, "The season is over", "", attachment);

    /// <summary>
    /// Gives one gap fewer than there are requests: times 0, 5, 10 and 15 become 5, 5, 5.
    /// </summary>
    private double[] Gaps(string line)
    {
        var times = Server.Requests.Where(request => request.Line == line).Select(static request => request.Time).ToArray();
        return [.. times.Zip(times.Skip(1), static (before, after) => after - before)];
    }
}
