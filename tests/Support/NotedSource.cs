using Engine;

namespace Trying;

/// <summary>A content source that notes what is read from it, and has the troubles that the test sets.</summary>
public sealed class NotedSource : ContentSource
{
    private readonly TrialSource _source;

    private NotedSource(ContentSource source) => _source = new(source);

    /// <summary>The name below "Trials" of the bundle that each attempt asked for.</summary>
    public List<string> Attempts { get; } = [];
    /// <summary>The byte at which each reading began.</summary>
    public List<long> Begins { get; } = [];
    public SourceTrouble Trouble { get => _source.Trouble; set => _source.Trouble = value; }

    public override bool IsReachable => _source.IsReachable;
    public override bool IsDiskFull => _source.IsDiskFull;

    /// <summary>Puts a noted source in front of the running game's own.</summary>
    public static NotedSource Install(SourceTrouble trouble = SourceTrouble.None)
    {
        var source = new NotedSource(Addressables.Source) { Trouble = trouble };
        Addressables.Source = source;
        return source;
    }

    public override string IdOf(string file)
    {
        Attempts.Add(file.Split('.')[0].Replace("Trials-", ""));
        return _source.IdOf(file);
    }

    public override Task<ContentStream> Open(string id, long from, CancellationToken token)
    {
        Begins.Add(from);
        return _source.Open(id, from, token);
    }

    public override Task<int> NextPiece(CancellationToken token) => _source.NextPiece(token);
}
