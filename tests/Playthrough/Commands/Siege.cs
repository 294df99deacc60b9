/*
 * Runs a server under the writes of several players, and kills it in a background task that starts
 * with the constructor. In each round Run lets all writers send saves, kills the server in the
 * middle, waits for the writers to stop, restarts it and reads every player's save back. The
 * counters in Writer say which saves may then be found. A Finding ends the task and reaches the
 * caller through End, which is to be called before Dispose if the result matters.
 */
using System.Net.Http.Json;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Lumora.Playthrough;

/// <summary>Kills the game server again and again while players write to it, and starts it anew on the same data. Whatever it had confirmed must
/// still be there, each save whole, and no player may get another's.</summary>
public sealed class Siege : IDisposable
{
    /// <summary>
    /// LeastKills holds only once End has been called; until then the rounds go on without a limit.
    /// </summary>
    private const int Players = 8, RecordsOfASave = 20, LeastKills = 30;
    private const string Collection = "siege";

    /// <summary>One player's device, with the number of the last save that it has sent and of the last that was confirmed.</summary>
    private sealed class Writer
    {
        public readonly string Device = Guid.NewGuid().ToString("N");
        /// <summary>
        /// Empty until the first login, then kept across restarts, so a new server must still
        /// accept the tokens of the one before.
        /// </summary>
        public string Token = "";
        /// <summary>
        /// Confirmed is never above Sent. Where Sent is higher, a save is on its way or was cut
        /// off.
        /// </summary>
        public int Sent, Confirmed;
    }

    private readonly string _folder;
    private readonly Random _chance;
    private readonly Writer[] _writers = [.. Enumerable.Range(0, Players).Select(static _ => new Writer())];
    private HttpClient _http;
    private readonly Task _kills;
    private ServerProcess _server;
    private int _count, _duringAWrite;
    /// <summary>
    /// Set by the caller's thread and read by the background task, hence volatile. The first lets
    /// the loop stop after enough kills, the second after the current round.
    /// </summary>
    private volatile bool _isEnding, _isGivenUp;

    public Siege(string folder, int seed)
    {
        (_folder, _chance, _server) = (folder, new(seed), new(folder));
        // Connect needs the server's address, and Run needs both, so the task starts last.
        _http = Connect();
        _kills = Task.Run(Run);
    }

    public (string Address, string Key) Login => _server.Login;

    private int Confirmed => _writers.Sum(static writer => writer.Confirmed);

    /// <summary>Waits until the server has been killed often enough. Returns a text for the line of figures.</summary>
    public string End()
    {
        _isEnding = true;
        // Rethrows a Finding of the loop as it is, where Wait would wrap it in an
        // AggregateException.
        _kills.GetAwaiter().GetResult();
        if (Confirmed == 0)
            throw new Finding("The server has confirmed no save between its kills");
        return $"the server was killed {_count} times, {_duringAWrite} of them during a write, and kept all of {Confirmed} confirmed saves";
    }

    /// <summary>
    /// Takes over the old address, so that players who were given Login before a kill find the new
    /// server. Run has already killed the old one, and the second Dispose does nothing.
    /// </summary>
    public void Restart()
    {
        _server.Dispose();
        _server = new(_folder, _server.Login.Address);
        _http.Dispose();
        _http = Connect();
        _count++;
    }

    public void Dispose()
    {
        _isGivenUp = true;
        // The loop may still replace the server and the client, so it must end first. WaitAny does
        // not throw if the task has failed.
        Task.WaitAny(_kills);
        _server.Dispose();
        _http.Dispose();
    }

    private HttpClient Connect() => new() { BaseAddress = new($"{_server.Login.Address}/api/vexmala/v1/") };

    private async Task Run()
    {
        while (!_isGivenUp && (!_isEnding || _count < LeastKills))
        {
            using var end = new CancellationTokenSource();
            var (confirmed, writing) = (Confirmed, _writers.Select(writer => Write(writer, end.Token)).ToArray());
            // Waits for a new confirmation, so that each round has something to lose. If all
            // writers have ended without one, it goes on as well.
            while (Confirmed == confirmed && !Task.WhenAll(writing).IsCompleted)
                await Task.Delay(1);
            await Task.Delay(_chance.Next(200));
            _server.Dispose();
            // Must be read before Check makes the two numbers equal. It adds at most one for a
            // kill, however many writers were interrupted.
            _duringAWrite += _writers.Any(static writer => writer.Sent > writer.Confirmed) ? 1 : 0;
            end.Cancel();
            // No writer may reach the new server, or the numbers would change under Check. A
            // Finding of a writer comes out here.
            await Task.WhenAll(writing);
            Restart();
            foreach (var writer in _writers)
                await Check(writer);
        }
    }

    // Writes saves until the server is gone.
    private async Task Write(Writer writer, CancellationToken end)
    {
        try
        {
            while (!end.IsCancellationRequested)
            {
                if (writer.Token == "")
                    writer.Token = await LogIn(writer.Device);
                // Raised before the request, and Confirmed only after a good answer, so a kill
                // between them leaves both outcomes allowed.
                writer.Sent++;
                // All records of a save carry the same number, which shows a torn save. The
                // filling brings a request to some 30 kB.
                var value = new JsonObject { ["owner"] = writer.Device, ["save"] = writer.Sent, ["filling"] = new string('x', 1500) }.ToJsonString();
                var save = new { objects = Enumerable.Range(0, RecordsOfASave).Select(i => new { collection = Collection, key = $"{i}", value }) };
                using var answer = await Send(new(HttpMethod.Put, "storage") { Content = JsonContent.Create(save) }, writer.Token);
                // Reached only after a success, because Send throws for any other status.
                writer.Confirmed = writer.Sent;
            }
        }
        catch (Exception e) when (e is HttpRequestException or IOException)
        {
        }
    }

    /// <summary>
    /// With 7 confirmed and 8 sent, all records must say 7, or all 8. A 6 is a lost save, and 7
    /// beside 8 a torn one. A missing record counts as 0, which is right only for a player with
    /// nothing confirmed.
    /// </summary>
    private async Task Check(Writer writer)
    {
        // Without a token the player has not sent anything yet.
        if (writer.Token == "")
            return;
        var saves = new HashSet<int>();
        for (var i = 0; i < RecordsOfASave; i++)
        {
            using var answer = await Send(new(HttpMethod.Get, $"storage?collection={Collection}&key={i}"), writer.Token);
            var found = (await answer.Content.ReadFromJsonAsync<JsonElement>()).GetProperty("objects");
            var record = found.GetArrayLength() == 0 ? null : JsonNode.Parse(found[0].GetProperty("value").GetString()!)!;
            if (record is not null && (string?)record["owner"] != writer.Device)
                throw new Finding("A player has read another's save from the server");
            saves.Add((int?)record?["save"] ?? 0);
        }
        if (saves.Count != 1 || saves.Single() < writer.Confirmed || saves.Single() > writer.Sent)
            throw new Finding($"After {_count} kills of the server a player who had save {writer.Confirmed} confirmed, and {writer.Sent} sent, finds {string.Join(" and ", saves)}");
        // What was sent and not confirmed may have arrived.
        writer.Confirmed = writer.Sent = saves.Single();
    }

    private async Task<string> LogIn(string device)
    {
        using var answer = await Send(new(HttpMethod.Post, "login") { Content = JsonContent.Create(new { server_key = _server.Login.Key, device_id = device }) }, null);
        return (await answer.Content.ReadFromJsonAsync<JsonElement>()).GetProperty("token").GetString()!;
    }

    /// <summary>
    /// Disposes the request; a returned answer belongs to the caller. A broken connection passes
    /// through as an exception, which Write takes for the kill.
    /// </summary>
    private async Task<HttpResponseMessage> Send(HttpRequestMessage request, string? token)
    {
        using (request)
        {
            if (token is not null)
                request.Headers.Authorization = new("Bearer", token);
            var answer = await _http.SendAsync(request);
            return answer.IsSuccessStatusCode ? answer : throw new Finding($"The server answers {request.Method} {request.RequestUri} with {answer.StatusCode}");
        }
    }
}
