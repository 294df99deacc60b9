namespace Lumora.Merge;

/// <summary>A short text that pops up over the board and floats away.</summary>
public sealed class MergePopupLabelVFX : Component, Velmoran.ObjectPool.IReceivable
{
    private const float LabelSize = 5;

    [Stored] private Transform _container = null!;
    [Stored] private Text _label = null!;

    /// <summary>How far from the middle of the screen a label may stand without being cut off by the edge, in units of the world.</summary>
    public static float ClampValueX => (CameraManager.GetFlatCamera(LayerHelper.Page, false)!.WorldSize2D.X - LabelSize) / 2;

    /// <param name="complete">Called when the label has returned to its pool, half a second later.</param>
    public static void Show(string label, Vector3 position, int layer, Action? complete = null)
    {
        if (MergeVFXPool.Get<MergePopupLabelVFX>(MergeVFX.PopupLabel, position with { X = position.X.Clamp(-ClampValueX, ClampValueX) }) is not { } shown)
            return;
        shown._label.Value = label;
        shown.Object.SetLayer(layer, true);
        shown.Play().OnCompleted(() =>
        {
            MergeVFXPool.Release(shown);
            complete?.Invoke();
        });
    }

    public void OnReceived()
    {
        _container.SetLocalScaleY(0).SetLocalPositionY(0);
        _label.SetAlpha(0);
    }

    private Tween Play() => new Sequence()
        .Append(_container.MoveLocalYTo(2, 0.3).With(Eases.OutBack))
        .Join(_container.ScaleYTo(1, 0.3).With(Eases.OutBack))
        .Join(_label.DOFade(1, 0.3f).With(Eases.OutExpo))
        .Append(_container.MoveLocalYTo(4, 0.2).With(Eases.OutSine))
        .Join(_container.ScaleYTo(1.5f, 0.2).With(Eases.OutCubic))
        .Join(_label.DOFade(0, 0.2f).With(Eases.InQuad))
        .BindTo(this);
}
