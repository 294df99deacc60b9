using System.Diagnostics;
using System.Net.Http.Headers;
using System.Net.Http.Json;
using System.Text;
using System.Text.Json;
using Lumora.Online;
using Lumora.Playthrough;

namespace Lumora.Benchmarks;

/// <summary>
/// A thousand players save to the real server on this machine, each over a connection of her own; then ever more often,
/// until it falls behind. Each sends all records of a game, which is the most that a save period can owe. In the end one
/// player keeps as much as she may, and sends little things over many connections: the others must not feel it.
/// </summary>
internal static class ServerLoad
{
    private const int Players = 1000;
    private const double Aim = 50;

    private static readonly TimeSpan Period = TimeSpan.FromSeconds(30), Step = TimeSpan.FromSeconds(6), Played = TimeSpan.FromMinutes(20);

    public static void Run()
    {
        var save = RealSave();
        using var folder = new ScratchFolder();
        using var server = new ServerProcess(folder.Path);
        Measure(server.Login, save).GetAwaiter().GetResult();
    }

    private static byte[] RealSave()
    {
        using var handset = new Handset(seed: 1);
        handset.Launch();
        handset.Play(static () => new SensiblePlayer(1).PlayFor(Played));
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
        await Parallel.ForAsync(0, Players, async (i, _) => await Write(players[i] = await LogIn(server), save));

        Console.WriteLine($"\n{"players",8}{"saves",8}{"median, ms",12}{"99 of 100",12}{"worst",10}{"aim",8}");
        var crowd = Players;
        while (await KeepsUp(players, save, crowd, crowd == Players ? Period : Step))
            crowd *= 2;
        Console.WriteLine(crowd == Players ? "It misses the aim." : $"The limit lies between {crowd / 2} and {crowd} players.");
        Array.ForEach(players, static player => player.Dispose());
        await BesideAGreedyPlayer(server);
    }

    private static async Task BesideAGreedyPlayer((string Address, string Key) server)
    {
        const int Connections = 20, Batches = 4, Pause = 20;
        using var other = await LogIn(server);
        using var greedy = await LogIn(server);
        var alone = await Times();
        for (var i = 0; i < Batches; i++)
            await Write(greedy, Objects(i, count: 8, length: 1_000_000));
        using var end = new CancellationTokenSource();
        var writes = Enumerable.Range(Batches, Connections).Select(i => Task.Run(async () =>
        {
            using var connection = new HttpClient(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = greedy.BaseAddress };
            connection.DefaultRequestHeaders.Authorization = greedy.DefaultRequestHeaders.Authorization;
            while (!end.IsCancellationRequested)
                await Write(connection, Objects(i, count: 1, length: 10));
        })).ToArray();
        var beside = await Times();
        end.Cancel();
        await Task.WhenAll(writes);
        Figures.Heading("A small save of another player, ms");
        Figures.Row("alone", alone);
        Figures.Row("beside one who has filled her store, and writes over 20 connections", beside, Aim);

        async Task<List<double>> Times()
        {
            var times = new List<double>();
            for (var i = 0; i < 200; i++)
            {
                var start = Stopwatch.GetTimestamp();
                await Write(other, Objects(0, count: 1, length: 10));
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                await Task.Delay(Pause);
            }
            return times;
        }

        static byte[] Objects(int batch, int count, int length)
        {
            var value = $$"""{"a":"{{new string('a', length)}}"}""";
            return JsonSerializer.SerializeToUtf8Bytes(new { objects = Enumerable.Range(0, count).Select(i => new { collection = "c", key = $"{batch} {i}", value }) });
        }
    }

    // A save sets out when it is due, whatever became of those before it, and its time counts from then.
    private static async Task<bool> KeepsUp(HttpClient[] players, byte[] save, int crowd, TimeSpan length)
    {
        var chance = new Random(crowd);
        var moments = Enumerable.Range(0, (int)(crowd * (length / Period))).Select(_ => length * chance.NextDouble()).Order().ToList();
        var (answers, watch) = (new List<Task<double>>(), Stopwatch.StartNew());
        foreach (var due in moments)
        {
            while (watch.Elapsed < due)
                Thread.Sleep(1);
            answers.Add(Time(players[answers.Count % Players], due));
        }
        var times = (await Task.WhenAll(answers)).Order().ToArray();
        var most = times[(int)Math.Ceiling(0.99 * times.Length) - 1];
        Console.WriteLine($"{crowd,8}{times.Length,8}{times[times.Length / 2],12:0.0}{most,12:0.0}{times[^1],10:0.0}{Aim,8}");
        return most <= Aim;

        async Task<double> Time(HttpClient player, TimeSpan due)
        {
            await Write(player, save);
            return (watch.Elapsed - due).TotalMilliseconds;
        }
    }

    private static async Task<HttpClient> LogIn((string Address, string Key) server)
    {
        var player = new HttpClient(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = new($"{server.Address}/api/vexmala/v1/") };
        using var answer = await player.PostAsJsonAsync("login", new { server_key = server.Key, device_id = Guid.NewGuid().ToString() });
        var login = await answer.EnsureSuccessStatusCode().Content.ReadFromJsonAsync<JsonElement>();
        player.DefaultRequestHeaders.Authorization = new("Bearer", login.GetProperty("token").GetString());
        return player;
    }

    private static async Task Write(HttpClient player, byte[] save)
    {
        using var answer = await player.PutAsync("storage", new ByteArrayContent(save) { Headers = { ContentType = new MediaTypeHeaderValue("application/json") } });
        answer.EnsureSuccessStatusCode();
    }
}
