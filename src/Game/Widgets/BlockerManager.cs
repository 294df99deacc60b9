namespace Lumora;

/// <summary>Blocks all touches during scripted moments. There is a single blocker and no count: the first <see cref="Hide"/> releases it, whoever
/// called <see cref="Show(int)"/>.</summary>
public static class BlockerManager
{
    private static Blocker? _blocker;

    /// <summary>Raised by <see cref="Show(int)"/>, but not by the overload without a layer.</summary>
    public static event Action? Shown;
    public static event Action? Hidden;

    /// <summary>Blocks touches on all layers below the given one.</summary>
    public static void Show(int layer)
    {
        Block(layer);
        Shown.Raise();
    }

    /// <summary>Blocks touches on pages and popups, without raising <see cref="Shown"/>.</summary>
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
