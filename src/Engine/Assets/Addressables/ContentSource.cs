using System.Net;
using System.Net.Http.Headers;

namespace Engine;

/// <summary>Where the game fetches the content that did not ship with it.</summary>
public abstract class ContentSource
{
    /// <summary>False while the device cannot reach the source at all.</summary>
    public virtual bool IsReachable => true;

    /// <summary>True for a source that plays a full disk.</summary>
    public virtual bool IsDiskFull => false;

    /// <summary>The path or web address of a file.</summary>
    public abstract string IdOf(string file);

    /// <summary>
    /// Opens a file from the given byte on, on any thread. A stream that begins at 0 all the same says so with
    /// <see cref="ContentStream.From"/>. Fails with a <see cref="DownloadException"/>.
    /// </summary>
    public abstract Task<ContentStream> Open(string id, long from, CancellationToken token);

    /// <summary>Asked on the main thread before each piece of a file: how many bytes it may have.</summary>
    public virtual Task<int> NextPiece(CancellationToken token) => AnyPiece;

    private protected static readonly Task<int> AnyPiece = Task.FromResult(1 << 20);
}

public readonly record struct ContentStream(Stream Bytes, long From);

/// <summary>The "Remote" folders beside the program.</summary>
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

/// <summary>A web server that holds the same files as the "Remote" folder.</summary>
public sealed class WebSource(string address) : ContentSource, IDisposable
{
    // No limit on the whole download: whoever waits for it notices when nothing arrives.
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
