namespace Lumora;

/// <summary>A long text that scrolls: a list whose only row is its own.</summary>
public sealed class ScrollableTextView : VerticalListView
{
    /// <summary>Higher than any text, so that none is shrunk to fit while it is measured.</summary>
    private const float Endless = 10_000;

    /// <summary>With a list element beside it.</summary>
    [Stored] private Text _text = null!;

    public Text Text => _text;

    public void Init(string text)
    {
        Clear();
        _text.Boundary = _text.Boundary with { Y = Endless };
        _text.Value = text;
        _text.Rebuild();
        _text.Boundary = _text.Boundary with { Y = _text.TextSize.Y };
        var row = _text.Get<ListElement>()!;
        row.Size = _text.Boundary;
        Add(row);
    }

    // Out of the list first, or the recycler would get the text.
    public override void Clear()
    {
        Items.Clear();
        base.Clear();
    }
}
