namespace Engine;

public enum SourceTrouble
{
    None,
    /// <summary>The source sends 4 kB a second.</summary>
    Slow,
    /// <summary>The source is connected, but sends nothing.</summary>
    Stalled,
    Offline,
    /// <summary>The server does not have the file.</summary>
    Missing,
    /// <summary>The server answers with an error of its own.</summary>
    Failing,
    Damaged,
    DiskFull,
}

/// <summary>Simulates the troubles of a content source, for tests and the debug settings. They can change while a download runs.</summary>
public sealed class TrialSource(ContentSource source) : ContentSource
{
    private const double TurnsPerSecond = 10;

    public SourceTrouble Trouble { get; set; }

    public override bool IsReachable => Trouble != SourceTrouble.Offline && source.IsReachable;
    public override bool IsDiskFull => Trouble == SourceTrouble.DiskFull;
    public override string IdOf(string file) => source.IdOf(file);

    public override async Task<ContentStream> Open(string id, long from, CancellationToken token)
    {
        var opened = await source.Open(id, from, token).ConfigureAwait(false);
        if (Trouble != SourceTrouble.Damaged)
            return opened;
        var damaged = new MemoryStream();
        await using (opened.Bytes)
            await opened.Bytes.CopyToAsync(damaged, token).ConfigureAwait(false);
        damaged.GetBuffer()[0] ^= 0xFF;
        damaged.Position = 0;
        return opened with { Bytes = damaged };
    }

    public override async Task<int> NextPiece(CancellationToken token)
    {
        switch (Trouble)
        {
            case SourceTrouble.Slow:
                await Wait.RealSeconds(1 / TurnsPerSecond, token);
                return (int)(4096 / TurnsPerSecond);
            case SourceTrouble.Stalled:
                await Wait.Until(() => Trouble != SourceTrouble.Stalled, token);
                return await NextPiece(token);
            case SourceTrouble.None or SourceTrouble.Damaged:
                return await source.NextPiece(token);
        }

        // An answer takes at least a frame to arrive, even if it is an error.
        await Wait.NextFrame(token);
        throw Trouble switch
        {
            SourceTrouble.Offline => new DownloadException(DownloadFault.Unreachable, "The content source cannot be reached"),
            SourceTrouble.Missing => new DownloadException(DownloadFault.Refused, "The content source does not have the file", 404),
            SourceTrouble.DiskFull => new DownloadException(DownloadFault.DiskFull, "The disk is full"),
            _ => new DownloadException(DownloadFault.Refused, "The content source answered 500", 500),
        };
    }
}
