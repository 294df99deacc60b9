namespace Lumora;

/// <summary>Blurs what lies behind a message box: the popup, or the page when no popup is up.</summary>
public sealed class BoxBlur
{
    private int _layer;

    public Task Show()
    {
        _layer = Layer;
        return VisualEffect.Blur is { } blur ? blur.StartEffectAsync(_layer) : Task.CompletedTask;
    }

    /// <summary>Popups may have come or gone meanwhile. A blurred popup layer must not stay so behind a closed box.</summary>
    public Task Hide() =>
        VisualEffect.Blur is { } blur ? blur.StopEffectAsync(_layer == LayerHelper.Popup ? _layer : Layer) : Task.CompletedTask;

    private static int Layer => Popup.IsStackEmpty ? LayerHelper.Page : LayerHelper.Popup;
}
