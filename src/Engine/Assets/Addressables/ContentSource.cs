using System.Net;
using System.Net.Http.Headers;

namespace Engine;

/// <summary>A place that the game downloads content from.</summary>
public abstract class ContentSource
{
    /// <summary>Whether the device can reach the source.</summary>
    public virtual bool IsReachable => true;

    /// <summary>Whether the source simulates a full disk, for tests.</summary>
    public virtual bool IsDiskFull => false;

    /// <summary>The path or web address of a file.</summary>
    public abstract string IdOf(string file);

    /// <summary>
    /// Opens a file from the given byte on, on any thread. When the stream begins at 0 all the same, <see cref="ContentStream.From"/> says so. Fails
    /// with a <see cref="DownloadException"/>.
    /// </summary>
    public abstract Task<ContentStream> Open(string id, long from, CancellationToken token);

    /// <summary>The number of bytes that the next piece of a download may have. It is awaited on the main thread before each piece.</summary>
    public virtual Task<int> NextPiece(CancellationToken token) => AnyPiece;

    private protected static readonly Task<int> AnyPiece = Task.FromResult(1 << 20);
}

public readonly record struct ContentStream(Stream Bytes, long From);

/// <summary>Reads content from the "Remote" folders beside the program.</summary>
public sealed class FolderSource(IReadOnlyList<string> folders) : ContentSource
{
    public override string IdOf(string file) =>
        folders.Select(f => Path.Combine(f, file)).FirstOrDefault(File.Exists) ?? Path.Combine(folders[0], file);

    public override Task<ContentStream> Open(string id, long from, CancellationToken token)
    {
        if (!File.Exists(id))
            throw DownloadException.NotFound(id);
        var stream = File.OpenRead(id);
        stream.Position = from;
        return Task.FromResult(new ContentStream(stream, from));
    }
}

/// <summary>Downloads content from a web server that holds the same files as the "Remote" folder.</summary>
public sealed class WebSource(string address) : ContentSource, IDisposable
{
    // The whole download has no time limit: whoever waits for it notices when nothing arrives.
    private readonly HttpClient _client = new() { Timeout = Timeout.InfiniteTimeSpan };

    public override bool IsReachable => Device.IsOnline;
    public override string IdOf(string file) => $"{address.TrimEnd('/')}/{Uri.EscapeDataString(file)}";

    public override async Task<ContentStream> Open(string id, long from, CancellationToken token)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, id);
        if (from > 0)
            request.Headers.Range = new RangeHeaderValue(from, null);
        try
        {
            var answer = await _client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, token).ConfigureAwait(false);
            if (!answer.IsSuccessStatusCode)
            {
                answer.Dispose();
                throw new DownloadException(DownloadFault.Refused, $"{id}: the server answered {(int)answer.StatusCode}", (int)answer.StatusCode);
            }
            var begins = answer.StatusCode == HttpStatusCode.PartialContent ? answer.Content.Headers.ContentRange?.From ?? 0 : 0;
            return new(await answer.Content.ReadAsStreamAsync(token).ConfigureAwait(false), begins);
        }
        catch (HttpRequestException e)
        {
            throw new DownloadException(DownloadFault.Unreachable, $"{id}: {e.Message}", 0, e);
        }
    }

    public void Dispose() => _client.Dispose();
}
