namespace Lumora;

/// <summary>
/// The one blocker that swallows all touches during scripted moments. Nothing is counted: the first
/// <see cref="Hide"/> frees the input, whoever showed it.
/// </summary>
public static class BlockerManager
{
    private static Blocker? _blocker;

    /// <summary>Only from <see cref="Show(int)"/>.</summary>
    public static event Action? Shown;
    public static event Action? Hidden;

    /// <summary>Keeps touches from all layers below this one.</summary>
    public static void Show(int layer)
    {
        Block(layer);
        Shown.Raise();
    }

    /// <summary>Above pages and popups, and without a word to anybody.</summary>
    public static void Show() => Block(LayerManager.MessageBox);

    public static void Hide()
    {
        if (_blocker != null)
            _blocker.Hide();
        _blocker = null;
        Hidden.Raise();
    }

    private static void Block(int layer)
    {
        if (_blocker == null)
            _blocker = Recycler.Get<Blocker>();
        _blocker?.Show(layer, useObjectLayer: true);
    }
}
