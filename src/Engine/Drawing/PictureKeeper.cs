namespace Engine;

/// <summary>
/// Learns which pictures a screen shows. They stay on the GPU while it is open. Those that were let go while it was closed are drawn again on other
/// threads when it is about to come back.
/// </summary>
public sealed class PictureKeeper
{
    private const int RememberedShowings = 3;

    /// <summary>The pages of pictures that the screen has shown, each with the number of the screen's last opening in which it was seen.</summary>
    private readonly Dictionary<AtlasPage, int> _shown = [];
    /// <summary>The pages that the open screen may still show, because they were prepared for it or hold its own pictures.</summary>
    private readonly HashSet<AtlasPage> _expected = [];
    private readonly List<AtlasPage> _returning = [];
    private Func<IEnumerable<Sprite?>>? _own;
    private int _showing;

    /// <summary>Whether a frame that showed the screen now would have to wait for pictures that were let go.</summary>
    public bool IsDrawingAgain => _returning.Exists(static page => page.IsBeingDrawn);

    internal bool IsLearning { get; private set; }

    /// <summary>Brings the pictures of the screen back. Call it as soon as it is known that the screen comes. A second call does no harm.</summary>
    /// <param name="own">Gives what the screen can show, even if it never has. Called only when pictures have to go or have gone.</param>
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

    /// <summary>
    /// Begins to learn what the screen shows. Call it when the screen has opened and nothing of the one before it is visible any more.
    /// </summary>
    public void Learn()
    {
        _showing++;
        IsLearning = true;
        _returning.Clear();
        foreach (var (page, showing) in _shown)
            if (showing < _showing - RememberedShowings)
                _shown.Remove(page);
    }

    /// <summary>Called when the screen closes, so that its pictures may leave the GPU.</summary>
    /// <param name="keep">Whether the pictures stay, because every way leads back to the screen.</param>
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
