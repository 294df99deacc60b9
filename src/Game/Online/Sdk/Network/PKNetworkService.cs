#pragma warning disable RS0030 // Requests only go to an address that the publisher has configured. None is shipped, and the player can refuse them.
using System.Text;

namespace Lumora.Online;

/// <summary>
/// Sends the network requests of the publisher's SDK. They run on another thread, and a failure is returned as a text and never thrown.
/// </summary>
public static class PKNetworkService
{
    /// <summary>The largest answer that is accepted, in bytes. A film of half a minute needs about a tenth of it.</summary>
    private const int LargestAnswer = 64 << 20;

    /// <param name="Error">What went wrong. Empty when the request succeeded.</param>
    public readonly record struct Answer(byte[] Data, string Error)
    {
        public bool IsFailed => Error != "";
        public string Text => Encoding.UTF8.GetString(Data);
    }

    /// <summary>Whether data that identifies the player may be sent to the address. It must use https or belong to this computer.</summary>
    public static bool IsSafe(Uri address) => address.Scheme == Uri.UriSchemeHttps || (address.Scheme == Uri.UriSchemeHttp && address.IsLoopback);

    public static Task<Answer> Get(string? address, int seconds) => Send(address, null, TimeSpan.FromSeconds(seconds));

    /// <summary>Sends a request that does not follow redirections, with the default time limit.</summary>
    public static Task<Answer> GetWithoutRedirects(string? address) => Send(address, null, null, followsRedirects: false);

    public static Task<Answer> PostJson(string address, string json, int seconds) => Send(address, json, TimeSpan.FromSeconds(seconds));

    /// <summary>Sends a request and returns the answer, which comes in a later frame. The request is only cancelled when the game ends.</summary>
    private static async Task<Answer> Send(string? address, string? json, TimeSpan? timeout, bool followsRedirects = true)
    {
        var running = Game.Running;
        var answer = OtherThread.Run(() => Exchange(address, json, timeout, followsRedirects, running));
        await Wait.NextFrame(running);
        return await answer.WaitAsync(running);
    }

    private static async Task<Answer> Exchange(string? address, string? json, TimeSpan? timeout, bool followsRedirects, CancellationToken running)
    {
        try
        {
            using var http = new HttpClient(new SocketsHttpHandler { AllowAutoRedirect = followsRedirects }) { MaxResponseContentBufferSize = LargestAnswer };
            http.Timeout = timeout ?? http.Timeout;
            using var request = new HttpRequestMessage(json is null ? HttpMethod.Get : HttpMethod.Post, address);
            if (json is not null)
                request.Content = new StringContent(json, Encoding.UTF8, "application/json");
            using var response = await http.SendAsync(request, running);
            return response.IsSuccessStatusCode
                ? new(await response.Content.ReadAsByteArrayAsync(running), "")
                : new([], $"Request failed. Error status code: {(int)response.StatusCode}.");
        }
        catch (Exception e) when (!running.IsCancellationRequested)
        {
            return new([], e.Message);
        }
    }
}
