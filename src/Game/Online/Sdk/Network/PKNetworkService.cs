#pragma warning disable RS0030 // For an address that the publisher sets; none is shipped, and the player can refuse it all.
using System.Text;

namespace Lumora.Online;

/// <summary>The SDK's requests. Sockets work on another thread, and whatever goes wrong becomes an error text.</summary>
public static class PKNetworkService
{
    /// <summary>A clip of half a minute takes a tenth of it.</summary>
    private const int LargestAnswer = 64 << 20;

    /// <param name="Error">Empty on success.</param>
    public readonly record struct Answer(byte[] Data, string Error)
    {
        public bool IsFailed => Error != "";
        public string Text => Encoding.UTF8.GetString(Data);
    }

    /// <summary>What identifies the player never travels in the clear, unless it stays on this machine.</summary>
    public static bool IsSafe(Uri address) => address.Scheme == Uri.UriSchemeHttps || (address.Scheme == Uri.UriSchemeHttp && address.IsLoopback);

    public static Task<Answer> Get(string? address, int seconds) => Send(address, null, TimeSpan.FromSeconds(seconds));

    /// <summary>Follows no redirection, and waits as long as the system does.</summary>
    public static Task<Answer> GetWithoutRedirects(string? address) => Send(address, null, null, followsRedirects: false);

    public static Task<Answer> PostJson(string address, string json, int seconds) => Send(address, json, TimeSpan.FromSeconds(seconds));

    /// <summary>The answer comes in a later frame. It is cancelled only when the game ends.</summary>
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
