namespace Velmoran.UI;

/// <summary>The characters of a text, each with its style and place. It is filled anew for each text and reuses its records.</summary>
internal sealed class TextRun
{
    private readonly List<TextInfo> _records = [];
    private char[] _characters = new char[16];

    public int Count { get; private set; }
    public ReadOnlySpan<char> Characters => _characters.AsSpan(0, Count);
    public TextInfo this[int index] => _records[index];

    public void Clear() => Count = 0;

    public TextInfo Add(char character, TextInfo style)
    {
        if (Count == _characters.Length)
            Array.Resize(ref _characters, Count * 2);
        if (Count == _records.Count)
            _records.Add(new());
        _characters[Count] = character;
        var record = _records[Count++];
        record.CopyFrom(style);
        return record;
    }

    /// <summary>Ends a line with a line feed in the size of the given character.</summary>
    public void AddLineFeed(TextInfo style)
    {
        var record = Add('\n', style);
        record.CharacterInfo = new() { Style = style.CharacterInfo.Style };
        record.QuadData = null;
        record.IsJoined = false;
    }
}
