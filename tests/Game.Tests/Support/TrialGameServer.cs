using System.Collections.Concurrent;
using System.Net.Http.Json;
using Lumora.Online;
using Lumora.Server;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Newtonsoft.Json.Linq;

namespace Lumora.Tests;

/// <summary>The real game server on a free port of this machine, with a folder of its own. It notes the game's requests, and fails on
/// demand.</summary>
public sealed class TrialGameServer : IDisposable
{
    /// <param name="Line">The method and the path, such as "GET storage?collection=player_data&amp;key=PlayerData".</param>
    /// <param name="Time">The time on the game's clock, in seconds. The clock stands still during a request.</param>
    public sealed record Heard(string Line, string Body, double Time)
    {
        public bool IsWrite => Line == "PUT storage";
        public string[] Keys => [.. JObject.Parse(Body)["objects"]!.Select(static item => (string)item["key"]!)];
    }

    /// <summary>A value of <see cref="Trouble"/> in place of a status: the request gets no answer at all.</summary>
    public const int Silence = 0;

    private const string Api = "/api/vexmala/v1/", FromTheTest = "From-The-Test";

    private sealed class MovedClock : TimeProvider
    {
        public TimeSpan Ahead;

        public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + Ahead;
    }

    private readonly MovedClock _clock = new();
    private readonly ServerOptions _options;
    private GameServer? _server;

    /// <param name="options">Settings beside folder, address and clock. Without any, the cup has no neighbours.</param>
    public TrialGameServer(ServerOptions? options = null)
    {
        _options = options ?? new() { Neighbours = 0 };
        Start();
        // On a busy machine the first answers of a process take longer than the game waits, so the first request is sent here.
        Ask("GET mails/list", LogIn("the-device-that-came-first"));
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("server").FullName;
    /// <summary>The address and the key for <see cref="GameOptions.Server"/>.</summary>
    public (string Address, string Key) Login { get; private set; } = ("http://127.0.0.1:0", "");
    public Mails Mails => _server!.Mails;

    /// <summary>The game's logins, and its requests with a valid token.</summary>
    public ConcurrentQueue<Heard> Requests { get; } = [];
    public List<Heard> Writes => [.. Requests.Where(static request => request.IsWrite)];

    /// <summary>The status that a request gets in place of its answer, by its line. 200 comes with a body that is not JSON.</summary>
    public Func<string, int?>? Trouble { get; set; }

    /// <summary>Whether requests are carried out but their answers never reach the game.</summary>
    public bool LosesAnswers { get; set; }

    public void MoveClock(TimeSpan by) => _clock.Ahead += by;

    /// <summary>Starts the server. After a stop it has the same port and data as before.</summary>
    public void Start() => Block(async () =>
    {
        _server = new(_options with { Data = Folder, Listen = Login.Address, Time = _clock });
        _server.App.Use(Listen);
        await _server.App.StartAsync();
        return Login = (_server.Address, _server.Key);
    });

    public void Stop() => Block(async () =>
    {
        if (_server is not null)
            await _server.DisposeAsync();
        return _server = null;
    });

    /// <summary>Sends a request past the game's own client, as a player on another device would.</summary>
    /// <param name="body">A text is sent as it is, anything else as JSON.</param>
    public (int Status, string Body) Ask(string line, string? token, object? body = null) => Block(() => AskFrom("127.0.0.1", line, token, body));

    /// <summary>Sends a request from one of this machine's addresses.</summary>
    public async Task<(int Status, string Body)> AskFrom(string address, string line, string? token, object? body = null)
    {
        using var http = LocalCaller.From(address);
        using var request = new HttpRequestMessage(new(line.Split(' ')[0]), Login.Address + Api + line.Split(' ')[1]);
        request.Headers.Authorization = token is null ? null : new("Bearer", token);
        request.Headers.Add(FromTheTest, "yes");
        request.Headers.ExpectContinue = body is string;
        request.Content = body switch { null => null, string text => new StringContent(text, null, "application/json"), _ => JsonContent.Create(body) };
        // Buffered, so that its length is known beforehand, as in the game's own requests.
        await (request.Content?.LoadIntoBufferAsync() ?? Task.CompletedTask);
        using var response = await http.SendAsync(request);
        return ((int)response.StatusCode, await response.Content.ReadAsStringAsync());
    }

    public string LogIn(string deviceId) => (string)JObject.Parse(Ask("POST login", null, new { server_key = Login.Key, device_id = deviceId }).Body)["token"]!;

    /// <summary>Writes into the cloud save of the running game's device, as another game of the same player would.</summary>
    /// <param name="records">Each record is an object or its JSON.</param>
    public void Store(params (string Key, object Record)[] records)
    {
        var objects = records.Select(static item => new { collection = BackendManager.PlayerDataCollectionKey, key = item.Key, value = item.Record as string ?? CloudJson.Write(item.Record) });
        var save = new { id = Guid.NewGuid().ToString("N"), version = Version, known = (string[])[(string)Whole["save"]!["id"]!], is_whole = false };
        Assert.That(Ask("PUT storage", LogIn(BackendManager.DeviceId), new { objects, save }).Status, Is.EqualTo(204));
    }

    /// <summary>The version of the game that <see cref="Store"/> stands for.</summary>
    public string Version { get; set; } = Application.VersionText;

    private JObject Whole => JObject.Parse(Ask($"GET storage?collection={BackendManager.PlayerDataCollectionKey}", LogIn(BackendManager.DeviceId)).Body);

    /// <summary>Reads a record from the cloud save of the running game's device, or null.</summary>
    public T? Stored<T>(string key) where T : class =>
        Whole["objects"]!.FirstOrDefault(item => (string)item["key"]! == key) is { } item
            ? (T)CloudJson.Read(typeof(T), (string)item["value"]!)
            : null;

    public void Dispose()
    {
        Stop();
        Directory.Delete(Folder, recursive: true);
    }

    // The work runs on another thread, because awaits on the game's thread go on only with its frames.
    private static T Block<T>(Func<Task<T>> work) => Task.Run(work).GetAwaiter().GetResult();

    private async Task Listen(HttpContext context, RequestDelegate next)
    {
        var request = context.Request;
        if (request.Headers.ContainsKey(FromTheTest))
        {
            await next(context);
            return;
        }

        request.EnableBuffering();
        var body = await new StreamReader(request.Body).ReadToEndAsync();
        request.Body.Position = 0;
        var line = $"{request.Method} {request.Path.Value!.Replace(Api, "")}{request.QueryString}";
        Requests.Enqueue(new(line, body, Game.IsRunning ? Clock.RealTime : 0));
        switch (Trouble?.Invoke(line))
        {
            case null:
                await next(context);
                if (LosesAnswers)
                    context.Abort();
                break;
            case Silence:
                await Task.Delay(Timeout.Infinite, context.RequestAborted).ContinueWith(static _ => { });
                break;
            case { } status:
                context.Response.StatusCode = status;
                await context.Response.WriteAsync("<html>");
                break;
        }
    }
}
