/*
 * Checks over real sockets that a guest who opens too many connections, leaves answers unread,
 * stores a lot or writes in bulk does not take the service from the others, and also how the
 * server treats odd charsets and its certificate chain. Each test starts a server of its own and
 * drives it with whole requests through Ask or AskFrom, or with bare connections from Connect. The
 * bare ones stay open in a shared list until Leave disposes them. Write and Batch build the
 * storage requests against which the size limits are measured.
 */
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Lumora.Server;
using Microsoft.Data.Sqlite;

namespace Lumora.Tests;

/// <summary>Tests that one client of the server cannot disturb the others.</summary>
public class CrowdedServerTests
{
    /// <summary>
    /// Tests append a digit to this id to get further players: with "2" at its end it is Bob's
    /// device.
    /// </summary>
    private const string Device = "a1b2c3d4e5f60718293a4b5c6d7e8f90";

    private readonly List<TcpClient> _guests = [];

    /// <summary>
    /// Runs after each test, and also in the middle of the first one to give its places back.
    /// Clearing the list keeps the second run from disposing the same clients again.
    /// </summary>
    [TearDown]
    public void Leave()
    {
        _guests.ForEach(static guest => guest.Dispose());
        _guests.Clear();
    }

    [Test]
    public void OneConnectionTooManyIsToldSoAndAFreePlaceIsTakenAgain()
    {
        using var server = new TrialGameServer(new() { ConnectionsPerAddress = 3 });
        var ann = server.LogIn(Device);
        Assert.That(() => Mails(), Is.EqualTo(200).After(5000, 20));
        for (var i = 0; i < 3; i++)
            Connect(server);
        // The connection of the first request may still count, and one of the silent connections have been refused for it.
        Assert.That(() => MailsBehindAnotherGuest(), Is.EqualTo(503).After(5000, 20));
        Assert.That(server.Ask("GET mails/list", ann).Body, Does.StartWith("Too many connections"));

        // Further connections that send nothing are closed at once.
        for (var i = 0; i < 20; i++)
            Connect(server);
        // ReadByte gives -1 at the end of the stream, so the server has closed this connection
        // instead of leaving it waiting.
        Assert.That(_guests[^1].GetStream().ReadByte(), Is.EqualTo(-1));

        Leave();
        // The server needs a moment to notice the closed connections, so the request is repeated
        // every 20 ms for up to 5 s.
        Assert.That(() => Mails(), Is.EqualTo(200).After(5000, 20));

        int Mails() => server.Ask("GET mails/list", ann).Status;

        // Adds a silent connection whenever a request still gets through, so that repeated calls
        // end at 503 even if one of the first three guests was turned away.
        int MailsBehindAnotherGuest()
        {
            var status = Mails();
            if (status == 200)
                Connect(server);
            return status;
        }
    }

    /// <summary>
    /// Ann stores 3 × 7 values of a million characters and asks for them all on a connection with a
    /// small receive buffer that she does not empty. The server is left with some 21 MB that it
    /// cannot deliver.
    /// </summary>
    [Test]
    public void WhoNeverReadsAnAnswerHoldsLittleAndNotForLong()
    {
        using var server = new TrialGameServer(new() { LongestRequest = TimeSpan.FromSeconds(6) });
        var (ann, bob) = (server.LogIn(Device), server.LogIn($"{Device}2"));
        for (var i = 0; i < 3; i++)
            Assert.That(Write(server, ann, 7, 1_000_000, $"{i}"), Is.EqualTo(204));
        var answer = Connect(server).GetStream();
        answer.Write(Encoding.ASCII.GetBytes($"GET /api/vexmala/v1/storage?collection=c HTTP/1.1\r\nHost: x\r\nAuthorization: Bearer {ann}\r\n\r\n"));

        // The first byte of "HTTP/1.1" shows that the big answer has begun, so the next reads
        // surely meet it.
        Assert.That(answer.ReadByte(), Is.EqualTo('H'));
        Assert.That((Read(ann), Read(bob)), Is.EqualTo((503, 200)));
        // The guest is still connected and still not reading, so the server itself must let go of
        // the answer. The wait of 20 s leaves ample time beyond the 6 s of LongestRequest.
        Assert.That(() => Read(ann), Is.EqualTo(200).After(20_000, 100));

        int Read(string player) => server.Ask("GET storage?collection=c", player).Status;
    }

    /// <summary>
    /// Ann fills her room with 4 × 8 values of a million characters, 32 million in all. Then the
    /// table and triggers that keep the sum are dropped, and the next start has to restore the sum
    /// from the stored objects.
    /// </summary>
    [Test]
    public void TheRoomThatAPlayerHasLeftIsKnownWithoutCountingAlsoInAnOlderDatabase()
    {
        using var server = new TrialGameServer();
        var ann = server.LogIn(Device);
        for (var i = 0; i < 4; i++)
            Assert.That(Write(server, ann, 8, 1_000_000, $"{i}"), Is.EqualTo(204));
        server.Stop();
        // The block closes the database before the server opens it again.
        using (var database = Open(server))
        {
            using var command = new SqliteCommand("DROP TRIGGER object_added; DROP TRIGGER object_changed; DROP TRIGGER object_removed; DROP TABLE stored", database);
            command.ExecuteNonQuery();
        }
        server.Start();

        // 32 + 2 million is too much, which shows that the old objects are counted after the
        // restart.
        Assert.That(Write(server, ann, 2, 1_000_000, "more"), Is.EqualTo(413));
        // The name "0" hits the eight keys of the first batch again and halves their values, so 28
        // million remain. Two more make 30 and fit, while a further four would make 34 and are
        // refused.
        Assert.That(Write(server, ann, 8, 500_000, "0"), Is.EqualTo(204));
        Assert.That(Write(server, ann, 2, 1_000_000, "more"), Is.EqualTo(204));
        Assert.That(Write(server, ann, 4, 1_000_000, "most"), Is.EqualTo(413));
        // Ten characters would fit, so the 409 comes from the save that is sent along and not from
        // the size.
        Assert.That(Write(server, ann, 1, 10, "new", new { id = "a", version = "1", known = new[] { "" }, is_whole = true }), Is.EqualTo(409));
    }

    [Test]
    public async Task WhoWritesALotKeepsOthersFromNothing()
    {
        const int Many = 80;
        using var server = new TrialGameServer();
        var (ann, bob) = (server.LogIn(Device), server.LogIn($"{Device}2"));
        using var database = Open(server);
        // Takes SQLite's write lock from outside, so that the server's own writes have to wait
        // until this same connection rolls back.
        new SqliteCommand("BEGIN IMMEDIATE", database).ExecuteNonQuery();
        // The empty name makes all 80 requests write the same 2000 keys, so they cause much work
        // but do not use up Ann's room.
        var many = Enumerable.Range(0, Many).Select(i => Task.Run(() => server.AskFrom("127.0.0.1", "PUT storage", ann, Batch(2000, 1, "")))).ToArray();
        await Task.Delay(500);

        // Only writes wait for each other. Reading and logging in go on.
        var patience = TimeSpan.FromSeconds(5);
        // WaitAsync throws after five seconds, so a read stuck behind the writes fails the test
        // instead of hanging it.
        Assert.That((await server.AskFrom("127.0.0.2", "GET storage?collection=c", bob).WaitAsync(patience)).Status, Is.EqualTo(200));
        var login = new { server_key = server.Login.Key, device_id = Device };
        Assert.That((await server.AskFrom("127.0.0.2", "POST login", null, login).WaitAsync(patience)).Status, Is.EqualTo(200));

        var one = server.AskFrom("127.0.0.2", "PUT storage", bob, Batch(1, 1, ""));
        await Task.Delay(500);
        new SqliteCommand("ROLLBACK", database).ExecuteNonQuery();
        Assert.That((await one).Status, Is.EqualTo(204));
        // Bob's write came last, yet fewer than 20 of the 80 are done when his is. Serving the
        // writes strictly in order of arrival would break this.
        Assert.That(many.Count(static write => write.IsCompleted), Is.LessThan(Many / 4));
        Assert.That((await Task.WhenAll(many)).Select(static answer => answer.Status), Is.All.EqualTo(204));
    }

    /// <summary>
    /// New players of one address share 5 MB. With Ann's 3 MB stored, Bob's 3 MB would make 6 and
    /// are refused. Once Ann has shrunk hers to almost nothing, his 4 MB fit.
    /// </summary>
    [Test]
    public void NewPlayersOfOneAddressShareWhatTheyMayStoreAndKnownOnesKeepTheirRoom()
    {
        // The lambda captures the variable itself, so later assignments change the free disk space
        // that the server sees.
        var free = long.MaxValue;
        using var server = new TrialGameServer(new() { NewMegabytesPerAddress = 5, FreeDisk = _ => free });
        var (ann, bob) = (server.LogIn(Device), server.LogIn($"{Device}2"));
        Assert.That((Write(server, ann, 3, 1_000_000, "a"), Write(server, bob, 3, 1_000_000, "b")), Is.EqualTo((204, 413)));
        Assert.That((Write(server, ann, 3, 10, "a"), Write(server, bob, 4, 1_000_000, "b")), Is.EqualTo((204, 204)), "what Ann gives back is free again");
        // With about 4 of the 5 MB in use, unknown devices are turned away, while the known device
        // "2" can still log in.
        Assert.That((Join("3"), Join("4")), Is.EqualTo((503, 503)));
        Assert.That((Join("2"), Write(server, ann, 1, 300_000, "c")), Is.EqualTo((200, 204)));

        // A day later the little free disk space is what keeps the new device out: with plenty of
        // it, the same login succeeds.
        server.MoveClock(TimeSpan.FromDays(1));
        free = 400_000_000;
        Assert.That((Join("3"), Join("2"), Write(server, ann, 1, 300_000, "c")), Is.EqualTo((503, 200, 204)));
        free = long.MaxValue;
        Assert.That(Join("3"), Is.EqualTo(200));

        int Join(string device) => server.Ask("POST login", null, new { server_key = server.Login.Key, device_id = Device + device }).Status;
    }

    /// <summary>
    /// The key in the body is wrong, so 401 means that the body was read and understood. A charset
    /// that .NET does not know or has disabled, as UTF-7 is by default, must give 400 and not a
    /// server error.
    /// </summary>
    [TestCase("klingon", 400)]
    [TestCase("utf-7", 400)]
    [TestCase("utf-8", 401)]
    public void AnUnknownCharsetIsTheCallersFault(string charset, int status)
    {
        using var server = new TrialGameServer();
        var stream = Connect(server).GetStream();
        var body = $$"""{"server_key":"no","device_id":"{{Device}}"}""";
        // Content-Length counts bytes, and body.Length is right for it because the body is plain
        // ASCII.
        stream.Write(Encoding.ASCII.GetBytes($"POST /api/vexmala/v1/login HTTP/1.1\r\nHost: x\r\nContent-Type: application/json; charset={charset}\r\nContent-Length: {body.Length}\r\n\r\n{body}"));
        Assert.That(new StreamReader(stream).ReadLine(), Does.StartWith($"HTTP/1.1 {status}"));
    }

    [Test]
    public async Task TheWholeChainOfTheCertificateIsSent()
    {
        using var root = Certify("root", null);
        using var between = Certify("between", root);
        using var own = Certify("localhost", between);
        var folder = Directory.CreateTempSubdirectory("chain").FullName;
        var file = Path.Combine(folder, "chain.pem");
        // The file holds the server's certificate, the one that signed it and the private key, but
        // not the root.
        File.WriteAllText(file, $"{own.ExportCertificatePem()}\n{between.ExportCertificatePem()}\n{own.GetECDsaPrivateKey()!.ExportPkcs8PrivateKeyPem()}\n");
        await using (var server = new GameServer(new() { Data = folder, Listen = "https://127.0.0.1:0", Certificate = file }))
        {
            await server.App.StartAsync();
            using var guest = new TcpClient("127.0.0.1", new Uri(server.Address).Port);
            string[] sent = [];
            // SslStream puts the certificates that the other side sent into ExtraStore. The
            // callback accepts the result in any case, as the machine does not know the root made
            // here.
            using var stream = new SslStream(guest.GetStream(), false, (_, _, chain, _) =>
            {
                sent = [.. chain!.ChainPolicy.ExtraStore.Select(static certificate => certificate.Subject)];
                return true;
            });
            await stream.AuthenticateAsClientAsync("localhost");
            Assert.That(sent, Does.Contain("CN=between"));
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Set once, so that all certificates get the same dates even around midnight. A certificate
    /// may not outlast its issuer, or Create throws.
    /// </summary>
    private static readonly DateTimeOffset Today = DateTimeOffset.UtcNow.Date;

    private static X509Certificate2 Certify(string name, X509Certificate2? issuer)
    {
        var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var request = new CertificateRequest($"CN={name}", key, HashAlgorithmName.SHA256);
        // All but the server's own certificate are marked as authorities, which Create demands of
        // an issuer.
        request.CertificateExtensions.Add(new X509BasicConstraintsExtension(name != "localhost", false, 0, true));
        var (start, end) = (Today.AddDays(-1), Today.AddDays(2));
        // Create returns a certificate without its private key. The key is attached because
        // "between" has to sign in turn and that of "localhost" is exported.
        return issuer is null ? request.CreateSelfSigned(start, end) : request.Create(issuer, start, end, RandomNumberGenerator.GetBytes(8)).CopyWithPrivateKey(key);
    }

    /// <summary>
    /// Without pooling, disposing the connection really closes the file. The caller owns the
    /// connection.
    /// </summary>
    private static SqliteConnection Open(TrialGameServer server)
    {
        var database = new SqliteConnection($"Data Source={Path.Combine(server.Folder, "server.db")};Pooling=False");
        database.Open();
        return database;
    }

    private static int Write(TrialGameServer server, string player, int count, int length, string name, object? save = null) =>
        server.Ask("PUT storage", player, Batch(count, length, name, save)).Status;

    /// <summary>
    /// Keys are the name and a number, such as "a 0" to "a 2", so a second batch of the same name
    /// replaces values instead of adding some. Each value is a JSON text eight characters longer
    /// than the length.
    /// </summary>
    private static object Batch(int count, int length, string name, object? save = null)
    {
        var value = $$"""{"a":"{{new string('a', length)}}"}""";
        return new { objects = Enumerable.Range(0, count).Select(i => new { collection = "c", key = $"{name} {i}", value }), save };
    }

    /// <summary>
    /// The receive buffer is set small before connecting, so that a large unread answer soon stalls
    /// the sender.
    /// </summary>
    private TcpClient Connect(TrialGameServer server)
    {
        var guest = new TcpClient { ReceiveBufferSize = 4096 };
        guest.Connect(IPAddress.Loopback, new Uri(server.Login.Address).Port);
        _guests.Add(guest);
        return guest;
    }
}
