namespace Lumora.Tests;

/// <summary>A data folder in memory that knows how often the game has written each file.</summary>
public sealed class CountedFiles : Dictionary<string, byte[]>, IDictionary<string, byte[]>
{
    private readonly Dictionary<string, int> _writes = [];

    byte[] IDictionary<string, byte[]>.this[string name]
    {
        get => this[name];
        set => (this[name], _writes[name]) = (value, WritesOf(name) + 1);
    }

    public int WritesOf(string name) => _writes.GetValueOrDefault(name);
}
