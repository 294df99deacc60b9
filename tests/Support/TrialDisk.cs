namespace Trying;

/// <summary>A data folder in memory. It counts how often the game has written each file, and refuses what a full disk or a file in use would
/// refuse.</summary>
public sealed class TrialDisk : Dictionary<string, byte[]>, IDictionary<string, byte[]>
{
    private readonly Dictionary<string, int> _writes = [];

    public TrialDisk() { }
    public TrialDisk(IDictionary<string, byte[]> files) : base(files) { }

    public bool IsFull { get; set; }
    /// <summary>The name of a file that another program has open.</summary>
    public string? InUse { get; set; }

    byte[] IDictionary<string, byte[]>.this[string name]
    {
        get => this[name];
        set
        {
            if (IsFull)
                throw new IOException("There is no room left on the disk.");
            (this[name], _writes[name]) = (value, WritesOf(name) + 1);
        }
    }

    bool IDictionary<string, byte[]>.TryGetValue(string name, out byte[] file) =>
        name == InUse ? throw new IOException("Another program uses this file.") : TryGetValue(name, out file!);

    public int WritesOf(string name) => _writes.GetValueOrDefault(name);
}
