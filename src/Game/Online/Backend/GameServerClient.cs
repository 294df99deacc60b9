using System.Text;
using Newtonsoft.Json;

#pragma warning disable RS0030 // Requests only go to the server that the player has named.

namespace Lumora.Online;

/// <summary>
/// Sends requests with JSON to the game server and reads its answers. The network and the conversion of JSON run on another thread.
/// </summary>
public sealed class GameServerClient
{
    private const int LargestAnswer = 16 << 20;

    private readonly Uri _address;
    private readonly Lazy<HttpClient> _http;

    internal GameServerClient(Uri address)
    {
        _address = address;
        // A redirection could send the device id to any server, and a proxy could read requests to this machine, which are not encrypted.
        _http = new(() => new(new SocketsHttpHandler { AllowAutoRedirect = false, UseProxy = !address.IsLoopback }) { MaxResponseContentBufferSize = LargestAnswer });
        Game.Running.Register(() =>
        {
            if (_http.IsValueCreated)
                _http.Value.Dispose();
        });
    }

    /// <summary>How long a request may take. Requests for lists and claims may take twice as long.</summary>
    public static TimeSpan RequestTimeout { get; set; } = TimeSpan.FromSeconds(5);

    /// <summary>
    /// Sends a request and returns the server's answer, which always comes in a later frame. The request is only cancelled when the game ends.
    /// </summary>
    /// <typeparam name="T"><see cref="Unread"/> where only the status counts.</typeparam>
    internal async Task<T> Send<T>(Request request, Session? session) where T : class
    {
        var running = Game.Running;
        var answer = OtherThread.Run(() => Exchange<T>(request, session, running));
        await Wait.NextFrame(running);
        return await answer.WaitAsync(running);
    }

    private async Task<T> Exchange<T>(Request request, Session? session, CancellationToken running) where T : class
    {
        using var message = new HttpRequestMessage(request.Method, new Uri(_address, $"/api/vexmala/v1/{request.Path}"));
        if (session is not null)
            message.Headers.Authorization = new("Bearer", session.AuthToken);
        if (request.Body is not null)
            message.Content = new StringContent(JsonConvert.SerializeObject(request.Body), Encoding.UTF8, "application/json");

        var (http, timeout) = (_http.Value, request.IsPatient ? RequestTimeout * 2 : RequestTimeout);
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(running);
        patience.CancelAfter(timeout);
        try
        {
            using var response = await http.SendAsync(message, patience.Token);
            var body = await response.EnsureSuccessStatusCode().Content.ReadAsStringAsync(patience.Token);
            return Unread.Answer as T ?? JsonConvert.DeserializeObject<T>(body, new JsonSerializerSettings { DateParseHandling = DateParseHandling.None })
                ?? throw new JsonException("The answer is empty.");
        }
        catch (OperationCanceledException) when (!running.IsCancellationRequested)
        {
            throw new TimeoutException($"No answer within {timeout.TotalSeconds} s.");
        }
    }

    /// <param name="Path">The path below the server's API, with the query. Texts from outside have to be escaped.</param>
    internal sealed record Request(HttpMethod Method, string Path, object? Body = null, bool IsPatient = false);

    internal sealed class Unread
    {
        public static readonly Unread Answer = new();
    }
}
