namespace Lumora;

/// <summary>Blurs what lies behind a message box: the popup or, if none is open, the page.</summary>
public sealed class BoxBlur
{
    private int _layer;

    public Task Show()
    {
        _layer = Layer;
        return VisualEffect.Blur is { } blur ? blur.StartEffectAsync(_layer) : Task.CompletedTask;
    }

    /// <summary>Ends the blur. A popup layer that was blurred becomes sharp again even if its popup has closed since.</summary>
    public Task Hide() =>
        VisualEffect.Blur is { } blur ? blur.StopEffectAsync(_layer == LayerHelper.Popup ? _layer : Layer) : Task.CompletedTask;

    private static int Layer => Popup.IsStackEmpty ? LayerHelper.Page : LayerHelper.Popup;
}
