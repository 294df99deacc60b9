/*
 * Loads a server process over HTTP and prints how long its answers take. Run records a real save,
 * finds how many players the server can bear by doubling the crowd, and then measures one small
 * player beside heavy senders. RunAttack does only the last of these comparisons. KeepsUp sends at
 * set moments whether or not earlier saves are answered, while Times asks one thing after another.
 * Beside keeps the heavy senders busy around a measure and disposes their connections.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Http.Headers;
using System.Net.Http.Json;
using System.Text;
using System.Text.Json;
using Lumora.Online;
using Lumora.Playthrough;

namespace Lumora.Benchmarks;

/// <summary>Measures the real server on this machine. A thousand players save to it, each over a connection of their own, then ever more often, until
/// it falls behind. Each sends all records of a game, which is the most that a save period can owe. In the end one player keeps as much as allowed,
/// and sends little things over many connections; then one address sends as much as it can over all connections that it may have. Others, at another
/// address, must not be slowed down.</summary>
internal static class ServerLoad
{
    private const int Players = 1000;
    private const double Aim = 50, AimOfReadsUnderAttack = 20, AimOfWritesUnderAttack = 200;
    /// <summary>Two addresses of this machine, for the crowd and for the others.</summary>
    private const string Crowd = "127.0.0.1", Elsewhere = "127.0.0.2";

    /// <summary>
    /// Period is the time in which a player saves once. Step is the shorter measure for larger
    /// crowds, and Played is how long the recorded game lasts.
    /// </summary>
    private static readonly TimeSpan Period = TimeSpan.FromSeconds(30), Step = TimeSpan.FromSeconds(6), Played = TimeSpan.FromMinutes(20);
    private static readonly TimeSpan WarmUp = TimeSpan.FromSeconds(3), LongestMeasure = TimeSpan.FromSeconds(20);

    public static void Run()
    {
        // The game is played before the server starts, so it takes no processor time from the
        // measure.
        var save = RealSave();
        using var folder = new ScratchFolder();
        using var server = new ServerProcess(folder.Path);
        // Blocks until all is measured, and a failure comes out as itself, not wrapped in an
        // AggregateException.
        Measure(server.Login, save).GetAwaiter().GetResult();
    }

    /// <summary>Measures the server under attack alone. It needs no game, so it takes half a minute.</summary>
    public static void RunAttack()
    {
        using var folder = new ScratchFolder();
        using var server = new ServerProcess(folder.Path);
        BesideAnAttack(server.Login).GetAwaiter().GetResult();
    }

    private static byte[] RealSave()
    {
        using var handset = new Handset(seed: 1);
        handset.Launch();
        handset.Play(static () => new SensiblePlayer(1).PlayFor(Played));
        // Each record's value is itself a JSON text within the JSON of the request, in the same
        // form that Objects builds.
        var objects = CloudDataManager.MakeAll().Select(static record => new
        {
            collection = BackendManager.PlayerDataCollectionKey,
            key = record.Key,
            value = CloudJson.Write(record.Value.DataObject),
        }).ToList();
        var save = Encoding.UTF8.GetBytes(Newtonsoft.Json.JsonConvert.SerializeObject(new { objects }));
        Console.WriteLine($"A save is {objects.Count} records in {save.Length / 1000} kB.");
        return save;
    }

    private static async Task Measure((string Address, string Key) server, byte[] save)
    {
        var players = new HttpClient[Players];
        // Each player logs in and saves once before timing, so connections are open and records
        // exist when the measure begins.
        await Parallel.ForAsync(0, Players, async (i, _) => await Write(players[i] = await LogIn(server), save));

        Console.WriteLine($"\n{"players",8}{"saves",8}{"median, ms",12}{"99 of 100",12}{"worst",10}{"aim",8}");
        var crowd = Players;
        // The first crowd is measured over a whole period, 1,000 saves. Then the crowd doubles
        // with each pass, at 6 s each, until one misses the aim.
        while (await KeepsUp(players, save, crowd, crowd == Players ? Period : Step))
            crowd *= 2;
        // Without one doubling there is no crowd known to work, so no range can be given.
        Console.WriteLine(crowd == Players ? "It misses the aim." : $"The limit lies between {crowd / 2} and {crowd} players.");
        // Closes the thousand connections before the next measures, which need an otherwise idle
        // server.
        Array.ForEach(players, static player => player.Dispose());
        await BesideAGreedyPlayer(server);
        await BesideAnAttack(server);
    }

    private static async Task BesideAGreedyPlayer((string Address, string Key) server)
    {
        const int Connections = 20, Batches = 4;
        using var other = await LogIn(server, Elsewhere);
        using var greedy = await LogIn(server);
        var save = Objects("0", count: 1, length: 10);
        // Measured before the store is filled, to have a figure for comparison from the same
        // connection.
        var alone = await Times(() => Write(other, save));
        // Four batches of 8 objects with a million letters each make 32 MB. The batch number is
        // part of the key, so no batch overwrites another.
        for (var i = 0; i < Batches; i++)
            await Write(greedy, Objects($"{i}", count: 8, length: 1_000_000));
        var beside = await Beside(
            Enumerable.Range(Batches, Connections).Select(i => (Connect(server.Address, Crowd, greedy.DefaultRequestHeaders.Authorization), Objects($"{i}", count: 1, length: 10))),
            () => Times(() => Write(other, save)));
        Figures.Heading("A small save of another player, ms");
        Figures.Row("alone", alone);
        Figures.Row("beside one with a full store who writes over 20 connections", beside, Aim);
    }

    private static async Task BesideAnAttack((string Address, string Key) server)
    {
        const int Connections = 100, MostObjects = 2000;
        using var other = await LogIn(server, Elsewhere);
        var (save, large) = (Objects("0", count: 1, length: 10), Objects("", MostObjects, length: 1));
        var guests = new List<(HttpClient, byte[])>();
        for (var i = 0; i < Connections; i++)
            guests.Add((await LogIn(server), large));
        var alone = await BothTimes();
        var beside = await Beside(guests, BothTimes);
        Figures.Heading($"Another player, ms; {Connections} connections of one address send {MostObjects} objects each");
        Figures.Row("reads alone", alone.Reads);
        Figures.Row("reads beside them", beside.Reads, AimOfReadsUnderAttack);
        Figures.Row("writes alone", alone.Writes);
        Figures.Row("writes beside them", beside.Writes, AimOfWritesUnderAttack);

        async Task<(List<double> Reads, List<double> Writes)> BothTimes()
        {
            // Reads and writes run side by side over one client in both rounds, so the figures
            // alone and beside the others are comparable.
            var times = await Task.WhenAll(Times(() => Read(other)), Times(() => Write(other, save)));
            return (times[0], times[1]);
        }
    }

    /// <summary>Measures something while guests send their saves again and again.</summary>
    private static async Task<T> Beside<T>(IEnumerable<(HttpClient Guest, byte[] Save)> guests, Func<Task<T>> measure)
    {
        using var end = new CancellationTokenSource();
        var (sent, watch) = (0, Stopwatch.StartNew());
        // ToArray starts the senders now; a lazy query would start them only when awaited at the
        // end.
        var busy = guests.Select(guest => Task.Run(async () =>
        {
            // Each sender takes over its connection and closes it when it stops, so callers must
            // not use a guest afterwards.
            using var connection = guest.Guest;
            while (!end.IsCancellationRequested)
            {
                await Write(connection, guest.Save);
                Interlocked.Increment(ref sent);
            }
        })).ToArray();
        await Task.Delay(WarmUp);
        var times = await measure();
        // The rate covers the warm-up too, since count and clock both start before it.
        Console.WriteLine($"\nThe others sent {sent / watch.Elapsed.TotalSeconds:0} saves a second.");
        // Stops further saves but does not break off a running one. Awaiting the senders then also
        // brings up any error of theirs.
        end.Cancel();
        await Task.WhenAll(busy);
        return times;
    }

    private static async Task<List<double>> Times(Func<Task> ask)
    {
        const int Pause = 20, Most = 300;
        var (times, watch) = (new List<double>(), Stopwatch.StartNew());
        // Ends after 300 answers or 20 s, whichever comes first. The limit is checked between
        // requests, so a slow one is still finished and counted, and there is at least one time.
        while (times.Count < Most && watch.Elapsed < LongestMeasure)
        {
            var start = Stopwatch.GetTimestamp();
            await ask();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            await Task.Delay(Pause);
        }
        return times;
    }

    private static byte[] Objects(string batch, int count, int length)
    {
        // Objects("0", 2, 3) gives the keys "0 0" and "0 1", each with the value {"a":"aaa"}.
        // Sending the same batch again writes the same keys.
        var value = $$"""{"a":"{{new string('a', length)}}"}""";
        return JsonSerializer.SerializeToUtf8Bytes(new { objects = Enumerable.Range(0, count).Select(i => new { collection = "c", key = $"{batch} {i}", value }) });
    }

    // A save is sent when it is due, whatever became of those before it, and its time counts from then.
    private static async Task<bool> KeepsUp(HttpClient[] players, byte[] save, int crowd, TimeSpan length)
    {
        // The seed is the size of the crowd, so each run uses the same moments.
        var chance = new Random(crowd);
        // The number of saves is the crowd's share of a period: 2,000 players over 6 of 30 s make
        // 400, spread at random and sorted for sending.
        var moments = Enumerable.Range(0, (int)(crowd * (length / Period))).Select(_ => length * chance.NextDouble()).Order().ToList();
        var (answers, watch) = (new List<Task<double>>(), Stopwatch.StartNew());
        foreach (var due in moments)
        {
            while (watch.Elapsed < due)
                Thread.Sleep(1);
            // Connections are taken in turn, so one is used again only after all the others. The
            // task is kept and not awaited, or a slow answer would delay the next save.
            answers.Add(Time(players[answers.Count % Players], due));
        }
        var times = (await Task.WhenAll(answers)).Order().ToArray();
        // The time that 99 of 100 saves stay within: for 400 it is index 395, so four may be
        // slower. Refused saves count as infinite and sort last, so more than one in a hundred
        // misses the aim.
        var most = times[(int)Math.Ceiling(0.99 * times.Length) - 1];
        Console.WriteLine($"{crowd,8}{times.Length,8}{times[times.Length / 2],12:0.0}{most,12:0.0}{times[^1],10:0.0}{Aim,8}");
        return most <= Aim;

        async Task<double> Time(HttpClient player, TimeSpan due)
        {
            try
            {
                await Write(player, save);
            }
            catch (HttpRequestException refusal) when (refusal.StatusCode == HttpStatusCode.ServiceUnavailable)
            {
                // The server refuses what it has no time for.
                return double.PositiveInfinity;
            }
            // Counts from the due moment and not from the sending, so a delay on this side is
            // included as well.
            return (watch.Elapsed - due).TotalMilliseconds;
        }
    }

    private static async Task<HttpClient> LogIn((string Address, string Key) server, string from = Crowd)
    {
        var player = Connect(server.Address, from, login: null);
        // A fresh id at each call makes each login a different player to the server.
        using var answer = await player.PostAsJsonAsync("login", new { server_key = server.Key, device_id = Guid.NewGuid().ToString() });
        var login = await answer.EnsureSuccessStatusCode().Content.ReadFromJsonAsync<JsonElement>();
        player.DefaultRequestHeaders.Authorization = new("Bearer", login.GetProperty("token").GetString());
        return player;
    }

    private static HttpClient Connect(string server, string from, AuthenticationHeaderValue? login)
    {
        var player = LocalCaller.From(from);
        // The slash at the end is needed: without it, a relative path such as "storage" would
        // replace the last part of the address.
        player.BaseAddress = new($"{server}/api/vexmala/v1/");
        player.DefaultRequestHeaders.Authorization = login;
        return player;
    }

    private static async Task Read(HttpClient player)
    {
        // GetAsync returns when the whole body has arrived, so the measured time includes the
        // transfer.
        using var answer = await player.GetAsync("storage?collection=c");
        answer.EnsureSuccessStatusCode();
    }

    private static async Task Write(HttpClient player, byte[] save)
    {
        using var answer = await player.PutAsync("storage", new ByteArrayContent(save) { Headers = { ContentType = new MediaTypeHeaderValue("application/json") } });
        // Throws an HttpRequestException with the status code, by which KeepsUp tells a refusal
        // from other failures.
        answer.EnsureSuccessStatusCode();
    }
}
