namespace Engine;

/// <summary>
/// Learns which pictures a screen shows. They stay on the GPU while it is open; those that were let go while it was
/// closed are drawn again on other threads when it is about to come back.
/// </summary>
public sealed class PictureKeeper
{
    private const int RememberedShowings = 3;

    /// <summary>With the last showing that had them on screen.</summary>
    private readonly Dictionary<AtlasPage, int> _shown = [];
    /// <summary>Asked for ahead in this showing.</summary>
    private readonly HashSet<AtlasPage> _expected = [];
    private readonly List<AtlasPage> _returning = [];
    private Func<IEnumerable<Sprite?>>? _own;
    private int _showing;

    /// <summary>A frame that showed the screen now would have to wait for pictures that were let go.</summary>
    public bool IsDrawingAgain => _returning.Exists(static page => page.IsBeingDrawn);

    internal bool IsLearning { get; private set; }

    /// <summary>As soon as it is known that the screen comes. A second call does no harm.</summary>
    /// <param name="own">What it can show without ever having shown it. Read only when pictures are or have been let go.</param>
    public void Recall(Func<IEnumerable<Sprite?>> own)
    {
        var budget = Atlas.Current.Budget;
        budget.Keepers.Remove(this);
        budget.Keepers.Add(this);
        (IsLearning, _own) = (false, own);
        if (!budget.HasLetGo)
            return;
        ExpectOwn();
        foreach (var page in _shown.Keys.Concat(_expected).Where(static page => page.WasLetGo))
        {
            _returning.Add(page);
            Atlas.Current.BringBack(page);
        }
    }

    /// <summary>When the screen stands, and nothing of the one before it is left.</summary>
    public void Learn()
    {
        _showing++;
        IsLearning = true;
        _returning.Clear();
        foreach (var (page, showing) in _shown)
            if (showing < _showing - RememberedShowings)
                _shown.Remove(page);
    }

    /// <param name="keep">For a screen to which every way leads back: its pictures stay.</param>
    public void Close(bool keep = false)
    {
        (IsLearning, _own) = (false, null);
        _expected.Clear();
        _returning.Clear();
        if (!keep)
            Atlas.Current.Budget.Keepers.Remove(this);
    }

    internal bool Keeps(AtlasPage page) => _shown.ContainsKey(page) || _expected.Contains(page);
    internal void Saw(AtlasPage page) => _shown[page] = _showing;
    internal void Expect(AtlasPage page) => _expected.Add(page);

    internal void ExpectOwn()
    {
        if (_own is null)
            return;
        _expected.UnionWith(_own().Select(static sprite => sprite?.Page).OfType<AtlasPage>());
        _own = null;
    }
}
