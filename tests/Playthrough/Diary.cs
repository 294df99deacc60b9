namespace Lumora.Playthrough;

/// <summary>What was done through all launches of one run: the last actions, and how often and when first each kind of action came.</summary>
public sealed class Diary
{
    private const int KeptLines = 30;

    private readonly Queue<string> _lines = [];
    private readonly Dictionary<string, (DateTime First, int Count)> _kinds = [];

    /// <summary>Raised when something happens for the first time in the run.</summary>
    public event Action<string>? FirstTime;

    public string LastLine { get; private set; } = "";

    public void Write(string line) => Write(Clock.UtcNow, line);

    public void Write(DateTime time, string line)
    {
        _lines.Enqueue(LastLine = $"{time:MM-dd HH:mm:ss.f}  {line}");
        if (_lines.Count > KeptLines)
            _lines.Dequeue();
    }

    public void Count(string kind)
    {
        var (first, count) = _kinds.GetValueOrDefault(kind, (Clock.UtcNow, 0));
        _kinds[kind] = (first, count + 1);
        if (count == 0)
            FirstTime?.Invoke(kind);
    }

    public int CountOf(string kind) => _kinds.GetValueOrDefault(kind).Count;

    public override string ToString() => string.Join('\n', _lines);
}
