namespace Lumora;

/// <summary>Holds the overlay that covers the screen, from the start of its fade-in to the end of its fade-out.</summary>
internal sealed class Curtain
{
    private FadeRecyclable? _overlay;

    public FadeRecyclable? Overlay => _overlay != null ? _overlay : null;

    /// <summary>Takes an overlay from the recycler. It returns null if the screen is covered already, or if there is no template for the
    /// overlay.</summary>
    public T? Take<T>() where T : FadeRecyclable
    {
        if (_overlay != null || Recycler.Get<T>() is not { } overlay)
            return null;
        _overlay = overlay;
        // In front of all pages, popups and message boxes. What must be read over it stands nearer to the camera.
        overlay.Position = new(0, 0, -49);
        return overlay;
    }

    public async Task Hide(Func<FadeRecyclable, Task> fadeOut, Action<FadeRecyclable>? gone = null)
    {
        if (Overlay is not { } overlay)
            return;
        var use = overlay.Alive;
        await fadeOut(overlay);
        // Another hide was faster, and the overlay may be up again for another caller.
        if (use.IsCancellationRequested)
            return;
        gone?.Invoke(overlay);
        _overlay = null;
        Recycler.Release(overlay);
    }
}
