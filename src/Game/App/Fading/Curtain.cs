namespace Lumora;

/// <summary>Holds one overlay from the first step of its show to the end of a hide.</summary>
internal sealed class Curtain
{
    private FadeRecyclable? _overlay;

    public FadeRecyclable? Overlay => _overlay != null ? _overlay : null;

    /// <summary>None while another one is up, or when the recycler has no template for it.</summary>
    public T? Take<T>() where T : FadeRecyclable
    {
        if (_overlay != null || Recycler.Get<T>() is not { } overlay)
            return null;
        _overlay = overlay;
        // In front of all pages, popups and boxes; what must be read over it stands nearer.
        overlay.Position = new(0, 0, -49);
        return overlay;
    }

    public async Task Hide(Func<FadeRecyclable, Task> fadeOut, Action<FadeRecyclable>? gone = null)
    {
        if (Overlay is not { } overlay)
            return;
        var use = overlay.Alive;
        await fadeOut(overlay);
        // Another hide was faster, and the overlay may be up again for somebody else.
        if (use.IsCancellationRequested)
            return;
        gone?.Invoke(overlay);
        _overlay = null;
        Recycler.Release(overlay);
    }
}
