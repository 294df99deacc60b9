/*
 * Tests how the game gets a session at the server and keeps it from one start to the next. A test
 * lets the game log in, changes the stored files, a clock or the server, restarts the game and
 * then compares the user with the one before and counts the logins that the server recorded. The
 * options can be swapped for a useless address or none, which takes effect with the next Restart.
 */
using System.Text;
using Lumora.Data;
using Lumora.Online;

namespace Lumora.Tests;

public class LoginTests : ServedGameTest
{
    /// <summary>
    /// Null stands for a game without a server. The flag beside it is needed to tell that from a
    /// game that keeps its usual options.
    /// </summary>
    private (string, string)? _named;
    private bool _isNamedOtherwise;

    private int Logins => Server.Requests.Count(static request => request.Line == "POST login");

    protected override GameOptions Options => _isNamedOtherwise ? base.Options with { Server = _named } : base.Options;

    /// <summary>
    /// NUnit uses one instance for all tests of the class by default, so a flag left set would
    /// reach the next test.
    /// </summary>
    [TearDown]
    public void NameTheRealServerAgain() => _isNamedOtherwise = false;

    [Test]
    public void TheNextStartRestoresTheTokenAndTheLogKeepsTheDeviceIdToItself()
    {
        Pass(2);
        var (user, device) = (BackendManager.UserId, BackendManager.DeviceId);
        Assert.That(user, Is.Not.Null);
        Assert.That(device, Does.Match("^[0-9a-f]{32}$"));
        Assert.That(Lines, Has.Some.StartsWith("[Cloud Save] Authentication using DeviceID: ").And.None.Contains(device[..8]));

        Restart();
        Pass(2);
        // Still one login after two starts, so the second start used the stored token.
        Assert.That((BackendManager.UserId, Logins), Is.EqualTo((user, 1)));
        Assert.That(Lines, Does.Contain("[Cloud Save] Session restored"));

        // A fresh GUID in the same 32-digit form stands for another device and so brings another
        // user.
        Run.Play(static () => BackendManager.ReloadSession($"{Guid.NewGuid():N}"));
        Assert.That((BackendManager.Authenticated, BackendManager.UserId == user), Is.EqualTo((true, false)));
    }

    [TestCase("ends within a day")]
    [TestCase("is refused")]
    [TestCase("is damaged")]
    [TestCase("is of another device")]
    [TestCase("another program uses")]
    public void ANewLoginReplacesATokenThat(string fault)
    {
        // Moving the game's clock lets the game itself see that the token is about to end. Moving
        // the server's clock instead leaves the game unaware, so it has to learn of it from the
        // refusal.
        Pass(2);
        var (user, token) = (BackendManager.UserId, Files[BackendManager.SessionTokenKey]);
        if (fault == "ends within a day")
            Clock.SetUtcNow(DateTime.UtcNow.AddDays(6.1));
        else if (fault == "is refused")
            Server.MoveClock(TimeSpan.FromDays(8));
        else if (fault == "is damaged")
            Files[BackendManager.SessionTokenKey] = token[..100];
        else if (fault == "another program uses")
            Files.InUse = BackendManager.SessionTokenKey;
        else
            Files["device-id"] = Encoding.UTF8.GetBytes($"{Guid.NewGuid()}\n");

        Restart();
        Pass(2);

        // Two logins are the one of the first start and the one that replaces the token. The user
        // changes with the device id and stays the same in the other cases.
        Assert.That((BackendManager.Authenticated, BackendManager.UserId == user, Logins), Is.EqualTo((true, fault != "is of another device", 2)));
        // SameAs compares references, not bytes.
        Assert.That(Files[BackendManager.SessionTokenKey], Is.Not.SameAs(token));
        Assert.That(MailService.Mails, Is.Not.Null);
    }

    /// <summary>
    /// An attribute takes constants alone, so "the real one" is swapped for the running server's
    /// address in the test. Its key is wrong, which gives 401. No address at all is a valid choice
    /// and reports no error.
    /// </summary>
    [TestCase(null, null)]
    [TestCase("http://game.example", "needs an https address")]
    [TestCase("no address", "needs an https address")]
    [TestCase("the real one", "401")]
    public void WithoutAUsableAddressAndKeyTheGamePlays(string? address, string? error)
    {
        (_isNamedOtherwise, _named) = (true, address is null ? null : (address == "the real one" ? Server.Login.Address : address, "wrong key"));
        Restart();
        Run.Play(GoToBoard);
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Cloudsave);
        Pass(40);

        Assert.That(BackendManager.Authenticated, Is.False);
        // One error after all this play means that the failure is not reported again and again.
        Assert.That(Run.Errors.Count(), Is.EqualTo(error is null ? 0 : 1));
        ExpectedErrors.Add(error ?? "none");
    }

    [Test]
    public void ANameThatTheServerHasNotTakenFollowsTheNextLogin()
    {
        Pass(2);
        Server.Stop();
        PlayerDataManager.Name = "Zoë";
        Run.Play(BackendManager.SendDisplayName);
        Server.Start();

        for (var start = 0; start < 2; start++)
        {
            Restart();
            Pass(2);
        }

        // Single fails on none and on two, so over both starts the name is sent exactly once.
        Assert.That(Server.Requests.Single(static request => request.Line == "PUT account").Body, Does.Contain("Zoë").And.Contain(BackendManager.DeviceId));
        Run.Play(async () =>
        {
            var rival = Server.LogIn("the-device-of-a-rival");
            Server.Ask("POST leaderboards/harbour_cup/records", rival, new { score = 10 });
            await BackendManager.UpdateLeaderboardRecord("harbour_cup", 7);
            await BackendManager.UpdateLeaderboardRecord("harbour_cup", 5);
            var records = (await BackendManager.GetLeaderboardRecords("harbour_cup", 20)).Records;
            // The server adds scores up: 7 + 5 = 12 puts the player before the rival's 10.
            Assert.That(records.Select(static record => (record.OwnerId == BackendManager.UserId, record.Score)), Is.EqualTo([(true, "12"), (false, "10")]));
            Assert.That((string?)Newtonsoft.Json.Linq.JObject.Parse(records[0].Metadata)["display_name"], Is.EqualTo("Zoë"));
        });
    }
}
