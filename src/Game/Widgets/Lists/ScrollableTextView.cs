namespace Lumora;

/// <summary>A long text that scrolls. It is a list with the text as its only element.</summary>
public sealed class ScrollableTextView : VerticalListView
{
    /// <summary>A height that no text reaches, so that the text is not scaled down while it is measured.</summary>
    private const float Endless = 10_000;

    /// <summary>The text, which must have a list element beside it.</summary>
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

    // The text is taken out of the list first. Otherwise it would be given to the recycler.
    public override void Clear()
    {
        Items.Clear();
        base.Clear();
    }
}
