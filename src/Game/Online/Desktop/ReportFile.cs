using System.Collections.Concurrent;
using System.Text;

namespace Lumora.Online;

/// <summary>
/// The local file to which reports are written, one in each line as JSON. When it is full, it replaces the previous file, and a new one begins.
/// Without a data folder, reports are only kept in memory.
/// </summary>
public sealed class ReportFile
{
    /// <summary>The path of the file to which reports are written now, within the data folder.</summary>
    public const string Name = $"{PellkitBridge.Folder}/analytics.jsonl";
    /// <summary>The path of the previous file, which was full, within the data folder.</summary>
    public const string OldName = $"{PellkitBridge.Folder}/analytics.old.jsonl";
    public const long MostBytes = 4 << 20;

    private const int MostInMemory = 20_000, MostLatest = 20;

    private readonly BridgeWorker _worker;
    private readonly string? _folder = DataFolder.Path;
    private readonly ConcurrentQueue<Report> _waiting = [];
    private readonly List<Report> _inMemory = [];
    private readonly Queue<Report> _latest = [];
    private readonly Lock _writing = new();
    private bool _isFailing;

    public ReportFile(BridgeWorker worker)
    {
        _worker = worker;
        // The last reports may be sent when no frame follows in which they could be written.
        Game.Running.Register(Write);
    }

    public IReadOnlyList<Report> InMemory => _inMemory;
    /// <summary>The last reports since the launch, the oldest first. They are kept in memory whether or not there is a data folder.</summary>
    public IReadOnlyCollection<Report> Latest => _latest;

    public void Add(Report report)
    {
        if (_latest.Count == MostLatest)
            _latest.Dequeue();
        _latest.Enqueue(report);
        if (_folder is not null)
        {
            _waiting.Enqueue(report);
            _worker.Post(Write);
            return;
        }
        if (_inMemory.Count == MostInMemory)
            _inMemory.RemoveRange(0, MostInMemory / 2);
        _inMemory.Add(report);
    }

    private void Write()
    {
        lock (_writing)
        {
            var lines = new StringBuilder();
            while (_waiting.TryDequeue(out var report))
                lines.Append(report.ToJson()).Append('\n');
            if (lines.Length > 0)
                Append(lines.ToString());
        }
    }

    private void Append(string lines)
    {
        try
        {
#pragma warning disable RS0030 // DataFolder cannot append to files, and is for the main thread only.
            var file = new FileInfo(Path.Combine(_folder!, Name));
            file.Directory!.Create();
            if (file.Exists && file.Length >= MostBytes)
                File.Move(file.FullName, Path.Combine(_folder!, OldName), overwrite: true);
            File.AppendAllText(file.FullName, lines);
#pragma warning restore RS0030
            _isFailing = false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Logged once, and not as an exception, which would cause the next report.
            if (!_isFailing)
                _worker.Answer(() => Log.Warning($"[Pellkit] Reports cannot be written: {e.Message}"));
            _isFailing = true;
        }
    }
}
