/*
 * Sends requests to a server that each test starts afresh, mostly as two players who are logged in
 * beforehand, and checks the status codes and bodies of the answers. Write, Read and Table wrap
 * the usual storage and leaderboard requests, and PlayerOf takes a player's id out of a token.
 * Tests that need time to pass move the server's clock and log in again once a week has gone by,
 * because the old tokens are then refused. Some tests open the server's database beside it to
 * bring about a state that requests cannot.
 */
using System.Buffers.Text;
using System.Text;
using Lumora.Server;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json.Linq;

namespace Lumora.Tests;

/// <summary>Tests the server by itself, with requests from two players and from strangers.</summary>
public class ServerTests
{
    private const string AnnsDevice = "a1b2c3d4e5f60718293a4b5c6d7e8f90", BobsDevice = "0f1e2d3c4b5a69788796a5b4c3d2e1f0";
    private const string Cup = "leaderboards/harbour_cup/records";

    private TrialGameServer _server = null!;
    private string _ann = "", _bob = "";

    [SetUp]
    public void StartServer()
    {
        _server = new();
        (_ann, _bob) = (_server.LogIn(AnnsDevice), _server.LogIn(BobsDevice));
    }

    [TearDown]
    public void EndServer() => _server.Dispose();

    [Test]
    public void EachPlayerHasObjectsOfTheirOwnAndFindsThemAfterARestart()
    {
        // The quote and the statement after it would act as SQL if the key were pasted into a
        // command. Reading the object back shows that the key is kept as plain text.
        const string Key = "x'); DROP TABLE objects; --";
        Write(_ann, (Key, """{"a":1}"""), ("k", """{"a":2}"""));
        Write(_bob, ("k", """{"b":3}"""));
        // The key must outlast the restart, and the tokens with it: below, _ann is still the token
        // from before, while a fresh login from the same device must lead to the same player.
        var key = _server.Login.Key;

        _server.Stop();
        _server.Start();

        Assert.That(_server.Login.Key, Is.EqualTo(key));
        Assert.That((Read(_ann, Key), Read(_server.LogIn(AnnsDevice), "k")), Is.EqualTo(("""{"a":1}""", """{"a":2}""")));
        Assert.That((Read(_bob, Key), Read(_bob, "k")), Is.EqualTo(((string?)null, """{"b":3}""")));
        // Bob asks with Ann's id in user_id and must not get her value. Values travel as JSON text
        // inside JSON, so her "a" would show up with escaped quotes.
        Assert.That(_server.Ask($"GET storage?collection=c&key=k&user_id={PlayerOf(_ann)}", _bob).Body, Does.Not.Contain("\\\"a\\\""));
    }

    [Test]
    public void ASaveIsThatOfOneGame()
    {
        // Older versions of the game do not name their saves. They may write where no named save exists.
        Write(_ann, ("a", "{}"), ("b", "{}"));
        // Even a save written without a name gets an id in the answer. The next named save has to
        // list it among those it knows.
        var first = NameOfSave();
        // A whole save replaces the collection: a and b are gone afterwards, and only c is left.
        Assert.That(Save("one", [first], isWhole: true, "c"), Is.EqualTo(204));
        // By now the current save is "one", which this request does not know, so it is refused and
        // d is not kept.
        Assert.That(Save("two", [first], isWhole: false, "d"), Is.EqualTo(409));
        // It is enough that the current save is among the known ones. As this save is not whole, e
        // joins c instead of replacing it.
        Assert.That(Save("three", ["one", "lost"], isWhole: false, "e"), Is.EqualTo(204));
        // Once a named save exists, a write without a name is refused, and so is reading a single
        // key, which could mix objects of two saves.
        Assert.That(_server.Ask("PUT storage", _ann, """{"objects":[{"collection":"c","key":"f","value":"{}"}]}""").Status, Is.EqualTo(409));
        Assert.That(_server.Ask("GET storage?collection=c&key=c", _ann).Status, Is.EqualTo(409));

        var whole = JObject.Parse(_server.Ask("GET storage?collection=c", _ann).Body);
        Assert.That(whole["objects"]!.Select(static item => (string)item["key"]!), Is.EquivalentTo(["c", "e"]));
        Assert.That((NameOfSave(), (string?)whole["save"]!["version"]), Is.EqualTo(("three", "1.0.0")));
        // Saves in other collections, and those of other players, are independent of this.
        Write(_bob, ("a", "{}"));

        string NameOfSave() => (string)JObject.Parse(_server.Ask("GET storage?collection=c", _ann).Body)["save"]!["id"]!;

        int Save(string id, string[] known, bool isWhole, string key) => _server.Ask("PUT storage", _ann,
            new { objects = new[] { new { collection = "c", key, value = "{}" } }, save = new { id, version = "1.0.0", known, is_whole = isWhole } }).Status;
    }

    [Test]
    public void NothingAnswersWithoutAGenuineToken()
    {
        // Ann's head and signature around Bob's claims: each part is genuine, but the signature
        // does not belong to these claims.
        var (head, claims, signature) = (_ann.Split('.')[0], _bob.Split('.')[1], _ann.Split('.')[2]);
        using var another = new TrialGameServer();
        // No token, a word that is none, the mixed one, one that claims to need no signature, and
        // one from a server with another key.
        string?[] tokens = [null, "token", $"{head}.{claims}.{signature}", $"{Base64Url.EncodeToString("""{"alg":"none"}"""u8)}.{claims}.", another.LogIn(AnnsDevice)];
        string[] lines = ["GET storage?collection=c&key=k", "PUT storage", "PUT account", "GET leaderboards/list", $"GET {Cup}?limit=5", $"POST {Cup}", "GET mails/list", "PUT mails/x/claimed"];
        // Five tokens with eight requests make 40 answers. Even the unknown mail x gives 401 and
        // not 404, so the token is checked before anything is looked up.
        Assert.That(tokens.SelectMany(token => lines.Select(line => _server.Ask(line, token).Status)), Is.All.EqualTo(401));
        Assert.That(_server.Ask("POST login", null, new { server_key = another.Login.Key, device_id = AnnsDevice }).Status, Is.EqualTo(401));

        // A token lasts seven days: one minute before the end it still works, and two minutes
        // later it does not.
        _server.MoveClock(TimeSpan.FromDays(7) - TimeSpan.FromMinutes(1));
        Assert.That(_server.Ask("GET mails/list", _ann).Status, Is.EqualTo(200));
        _server.MoveClock(TimeSpan.FromMinutes(2));
        Assert.That(_server.Ask("GET mails/list", _ann).Status, Is.EqualTo(401));
    }

    [Test]
    public void ARefusedRequestChangesNothing()
    {
        // This valid object stands before the faulty ones, so a server that wrote objects as it
        // read them would replace Ann's old value of k.
        const string Good = """{"collection":"c","key":"k","value":"{}"}""";
        Write(_ann, ("k", """{"old":1}"""));
        _server.Ask($"POST {Cup}", _ann, new { score = 5 });
        (string Line, string Body, int Status)[] requests =
        [
            ("PUT storage", "{", 400),
            ("PUT storage", "{}", 400),
            ("PUT storage", $$"""{"objects":[{{Good}},null]}""", 400),
            ("PUT storage", $$"""{"objects":[{{Good}},{"collection":"c","key":"","value":"{}"}]}""", 400),
            ("PUT storage", $$"""{"objects":[{{Good}},{"collection":"c","key":"l","value":"no JSON"}]}""", 400),
            ("PUT storage", $$"""{"objects":[{{Good}},{"collection":"c","key":"l","value":"{}","permission_read":2}]}""", 400),
            ("PUT storage", $$"""{"objects":[{{Good}}]{{new string(' ', 9 << 20)}}}""", 413),
            // Together with the existing record this is more than a player may store, which is only found after all were written.
            ("PUT storage", $$"""{"objects":[{{string.Join(',', Enumerable.Range(0, 1999).Select(static i => Good.Replace("\"k\"", $"\"{i}\"")))}},{{Good}}]}""", 413),
            ($"POST {Cup}", """{"score":-1}""", 400),
            ($"POST {Cup}", """{"score":99999999999}""", 400),
            ("POST leaderboards/other/records", """{"score":1}""", 404),
            ("PUT account", $$"""{"display_name":"{{new string('n', 65)}}"}""", 400),
            ("POST login", $$"""{"server_key":"{{_server.Login.Key}}","device_id":"1"}""", 400),
        ];
        // Ann now has two objects. The large request brings 1999 new keys and k once more, which
        // would make 2001 in all.
        Write(_ann, ("other", "{}"));

        Assert.That(requests.Select(request => _server.Ask(request.Line, _ann, request.Body).Status), Is.EqualTo(requests.Select(static request => request.Status)));
        // The key "0" belongs to the request that is refused only after its objects were written,
        // so its absence shows that those writes were undone.
        Assert.That((Read(_ann, "k"), Read(_ann, "0")), Is.EqualTo(("""{"old":1}""", (string?)null)));
        Assert.That(Table(_ann, 5), Is.EqualTo([" 5"]));
    }

    [Test]
    public void ScoresAddUpAndComeBestFirstAroundTheCaller()
    {
        var players = Enumerable.Range(1, 7).Select(i => _server.LogIn($"{AnnsDevice}{i}")).ToArray();
        // Player i enters with 10 * i points, so player 0 is in the table with none. The quote in
        // the names must survive the JSON within JSON.
        foreach (var (i, player) in players.Index())
        {
            _server.Ask("PUT account", player, new { display_name = $"P\"{i}" });
            _server.Ask($"POST {Cup}", player, new { score = 10 * i });
        }
        // Player 1 now has 10 + 20 = 30 points, level with player 3, who had them earlier and
        // stays in front.
        _server.Ask($"POST {Cup}", players[1], new { score = 20 });

        // The whole order is 6, 5, 4, 3, 1, 2, 0. Three rows around player 1, who is fifth, are
        // places 4 to 6. At either end the rows shift inwards, so the last player gets places 5 to
        // 7 and the first gets 1 and 2.
        Assert.That(Table(players[1], 3), Is.EqualTo(["P\"3 30", "P\"1 30", "P\"2 20"]));
        Assert.That(Table(players[0], 3), Is.EqualTo(["P\"1 30", "P\"2 20", "P\"0 0"]));
        Assert.That(Table(players[6], 2), Is.EqualTo(["P\"6 60", "P\"5 50"]));
        Assert.That(Table(_ann, 2), Is.Empty, "Ann has not entered");
        Assert.That(Table(players[0], 50), Has.Length.EqualTo(7));
    }

    [Test]
    public void ASeasonEndsAsItsTableStoodAndMovesPlayersBetweenLeagues()
    {
        using var server = new TrialGameServer(new());
        var (ann, bob) = (server.LogIn(AnnsDevice), server.LogIn(BobsDevice));
        server.Ask($"POST {Cup}", ann, new { score = 5000 });
        server.Ask($"POST {Cup}", bob, new { score = 0 });
        // Only two players have entered, yet the table has 30 rows: this server fills the others
        // itself.
        Assert.That((Read(ann).Length, LeagueOf(ann), LeagueOf(bob)), Is.EqualTo((30, 3, 3)));

        server.MoveClock(TimeSpan.FromDays(6));
        var before = Read(ann).Select(static record => (int)record["score"]!).ToArray();
        Assert.That(before, Is.Ordered.Descending);
        // This completes the seven days, which end both the season and the first tokens.
        server.MoveClock(TimeSpan.FromDays(1));
        (ann, bob) = (server.LogIn(AnnsDevice), server.LogIn(BobsDevice));
        Assert.That(Read(ann), Is.Empty, "Ann has not entered the new season");
        // The second round asks and enters again: there must still be one result each, and nobody
        // may move a second time. First place takes Ann from league 3 to 2, while Bob, who came
        // last, stays in 3.
        for (var i = 0; i < 2; i++)
        {
            Assert.That(Results(ann), Is.EqualTo(["{\"Place\":1}"]));
            Assert.That(Results(bob), Is.EqualTo(["{\"Place\":30}"]));
            server.Ask($"POST {Cup}", ann, new { score = 0 });
            server.Ask($"POST {Cup}", bob, new { score = 0 });
            Assert.That((LeagueOf(ann), LeagueOf(bob)), Is.EqualTo((2, 3)));
        }

        JToken[] Read(string player) => [.. JObject.Parse(server.Ask($"GET {Cup}?limit=30", player).Body)["records"]!];
        // The metadata is JSON text inside the record and has to be parsed by itself. Single also
        // fails if the player is in the table twice.
        int LeagueOf(string player) => (int)JObject.Parse((string)Read(player).Single(record => (string)record["owner_id"]! == PlayerOf(player))["metadata"]!)["league"]!;
        IEnumerable<string> Results(string player) => JArray.Parse(server.Ask("GET mails/list", player).Body).Where(static mail => (int)mail["code"]! == -1020).Select(static mail => (string)mail["attachment"]!);
    }

    /// <summary>A joined season can lie ahead after the schedule has changed, or after the server's clock was wrong.</summary>
    [Test]
    public void ASeasonThatLiesAheadKeepsNobodyOutOfThePresentOne()
    {
        // Ann joins next week's season with 9 points, then the clock goes back. Her first token is
        // valid again, and only the 5 points of the present season may show.
        _server.MoveClock(TimeSpan.FromDays(7));
        _server.Ask($"POST {Cup}", _server.LogIn(AnnsDevice), new { score = 9 });
        _server.MoveClock(TimeSpan.FromDays(-7));
        Assert.That(_server.Ask($"POST {Cup}", _ann, new { score = 5 }).Status, Is.EqualTo(204));
        Assert.That(Table(_ann, 5), Is.EqualTo([" 5"]));
    }

    [Test]
    public void AGainThatIsSentAgainCountsOnce()
    {
        // The same gain under the same id is accepted again but not added. Another score under
        // that id is a conflict.
        Assert.That((Send(30, "a"), Send(30, "a"), Send(0, "a")), Is.EqualTo((204, 204, 409)));
        // A gain of 0 uses up its id as well, so the 30 points that follow are refused. Ann has 30
        // + 0 + 5 = 35.
        Assert.That((Send(0, "late"), Send(30, "late"), Send(5, "b")), Is.EqualTo((204, 409, 204)));
        // Ids belong to one player, so Bob can use "a" too. An id of 65 characters is too long.
        Assert.That((_server.Ask($"POST {Cup}", _bob, new { score = 7, write = "a" }).Status, Send(1, new('w', 65))), Is.EqualTo((204, 400)));
        Assert.That(Table(_ann, 5), Is.EqualTo([" 35", " 7"]));

        _server.MoveClock(TimeSpan.FromDays(7));
        _ann = _server.LogIn(AnnsDevice);
        // "b" was counted last season. It is accepted again but adds nothing here, so the table
        // shows 30 and not 35.
        Assert.That((Send(5, "b"), Send(30, "c")), Is.EqualTo((204, 204)));
        Assert.That(Table(_ann, 5), Is.EqualTo([" 30"]), "nor does it reach another season");

        int Send(int score, string write) => _server.Ask($"POST {Cup}", _ann, new { score, write }).Status;
    }

    /// <summary>Old gains are removed in portions, so they do not hold up the results either.</summary>
    [Test]
    public void OldGainsThatCannotBeForgottenKeepNobodyFromTheResult()
    {
        _server.Ask($"POST {Cup}", _ann, new { score = 5, write = "a" });
        using var database = new SqliteConnection($"Data Source={Path.Combine(_server.Folder, "server.db")};Pooling=False");
        database.Open();
        // Ann's one row is multiplied into 2500 more, b10001 to b12500. With five digits each,
        // their order as text is that of the numbers, so the row that cannot be deleted is the
        // last.
        new SqliteCommand("""
            WITH RECURSIVE numbers (n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM numbers WHERE n < 2500)
            INSERT INTO league_writes SELECT leaderboard, player, 'b' || (10000 + n), 1, 1 FROM numbers, league_writes;
            CREATE TRIGGER stuck BEFORE DELETE ON league_writes WHEN OLD.id = 'b12500' BEGIN SELECT RAISE(ABORT, 'stuck'); END
            """, database).ExecuteNonQuery();

        _server.MoveClock(TimeSpan.FromDays(7));
        _ann = _server.LogIn(AnnsDevice);
        // The first request fails on the stuck row, but the result was stored before that, so the
        // second one delivers it.
        Assert.That(_server.Ask("GET mails/list", _ann).Status, Is.EqualTo(500));
        Assert.That(_server.Ask("GET mails/list", _ann).Body, Does.Contain("Place"));
        // Of 2501 rows at least 1500 must be gone: portions deleted before the failure stay
        // deleted, and only the failing one is undone.
        Assert.That(new SqliteCommand("SELECT COUNT(*) FROM league_writes", database).ExecuteScalar(), Is.InRange(2, 1001));
    }

    [Test]
    public void WhoPlayedInALeagueThatIsGonePlaysOnInTheLowest()
    {
        _server.Ask($"POST {Cup}", _ann, new { score = 5 });
        _server.Stop();
        // Without pooling, leaving this block really closes the file before the server opens it
        // again.
        using (var database = new SqliteConnection($"Data Source={Path.Combine(_server.Folder, "server.db")};Pooling=False"))
        {
            database.Open();
            new SqliteCommand("UPDATE league_records SET league = 7", database).ExecuteNonQuery();
        }
        _server.Start();
        Assert.That(Table(_ann, 5), Is.EqualTo([" 5"]));

        _server.MoveClock(TimeSpan.FromDays(7));
        _ann = _server.LogIn(AnnsDevice);
        Assert.That(_server.Ask("GET mails/list", _ann).Body, Does.Contain("Place"));
        Assert.That(_server.Ask($"POST {Cup}", _ann, new { score = 1 }).Status, Is.EqualTo(204));
        // Ann goes on as if from league 3, the lowest, and her result takes her up to 2.
        Assert.That(_server.Ask($"GET {Cup}?limit=5", _ann).Body, Does.Contain("""league\":2"""));
    }

    [Test]
    public void AMailIsItsOwnersAlone()
    {
        var id = _server.Mails.Send(PlayerOf(_ann), 7, "Hello", "", "{}");
        // Bob gets the same answer for Ann's mail as for one that does not exist, so he cannot
        // learn which ids are in use.
        Assert.That(_server.Ask($"PUT mails/{id}/claimed", _bob), Is.EqualTo(_server.Ask("PUT mails/unknown/claimed", _bob)).And.EqualTo((404, "")));
        Assert.That(_server.Ask("GET mails/list", _bob).Body, Is.EqualTo("[]"));
        Assert.That(_server.Ask("GET mails/list", _ann).Body, Does.Contain("\"claimed\":false"));

        _server.Ask($"PUT mails/{id}/claimed", _ann);
        var claimed = _server.Ask("GET mails/list", _ann).Body;
        // Claiming twice succeeds, so a client may repeat the request, but the list stays the same
        // to the letter.
        Assert.That(_server.Ask($"PUT mails/{id}/claimed", _ann).Status, Is.EqualTo(204));
        Assert.That(_server.Ask("GET mails/list", _ann).Body, Is.EqualTo(claimed).And.Contain("\"claimed\":true"));
    }

    [Test]
    public void TheFolderIsTheOwnersAndHoldsNoDeviceId()
    {
        // The device id is also sent as the user name, so it would reach the files if that field
        // were stored as it came.
        _server.Ask("PUT account", _ann, new { username = AnnsDevice, display_name = "Ann" });
        var files = Directory.GetFiles(_server.Folder);
        // The mask keeps the six lowest bits, the rights of the group and of others: mode 600
        // gives zero, 644 does not.
        if (!OperatingSystem.IsWindows())
            foreach (var path in files.Append(_server.Folder))
                Assert.That((int)File.GetUnixFileMode(path) & 0b111_111, Is.Zero, path);

        _server.Stop();
        // Latin-1 turns each byte into one character, so binary files can be searched too. Finding
        // "Ann" proves that the search sees stored text.
        var kept = string.Concat(Directory.GetFiles(_server.Folder).Select(static file => File.ReadAllText(file, Encoding.Latin1)));
        Assert.That(kept.Contains("Ann") && !kept.Contains(AnnsDevice));
        Assert.That(new Uri(ServerOptions.Parse().Listen).IsLoopback);
    }

    /// <summary>
    /// The middle one of the token's three parts holds the claims as Base64Url JSON. The signature
    /// is not looked at.
    /// </summary>
    private static string PlayerOf(string token) => (string)JObject.Parse(Encoding.UTF8.GetString(Base64Url.DecodeFromChars(token.Split('.')[1])))["sub"]!;

    /// <summary>
    /// These writes name no save, so they fail once the collection has a named one.
    /// </summary>
    private void Write(string token, params (string Key, string Value)[] items) =>
        Assert.That(_server.Ask("PUT storage", token, new { objects = items.Select(static item => new { collection = "c", key = item.Key, value = item.Value }) }).Status, Is.EqualTo(204));

    /// <summary>
    /// Gives null if the player has no object under this key. The key is escaped because some tests
    /// put quotes and spaces in it.
    /// </summary>
    private string? Read(string token, string key) =>
        (string?)JObject.Parse(_server.Ask($"GET storage?collection=c&key={Uri.EscapeDataString(key)}", token).Body)["objects"]!.First?["value"];

    /// <summary>
    /// Each row becomes name, space, score. A player without a display name gives a row such as "
    /// 5".
    /// </summary>
    private string[] Table(string token, int limit) => [.. JObject.Parse(_server.Ask($"GET {Cup}?limit={limit}", token).Body)["records"]!
        .Select(static record => $"{JObject.Parse((string)record["metadata"]!)["display_name"]} {record["score"]}")];
}
