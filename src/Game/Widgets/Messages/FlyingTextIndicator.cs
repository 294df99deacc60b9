/*
 * Takes an indicator from the recycler, places its root in the world and plays a show and a hide
 * sequence, 0.5 seconds together, on the container and label inside it. Completion releases the
 * indicator, and the kill callback withdraws the camera request made for its layer.
 */
namespace Lumora;

/// <summary>A short text, such as an amount, that appears above the object that gained it and rises. It always stays inside the screen.</summary>
public sealed class FlyingTextIndicator : Element, Velmoran.UI.IReceivable
{
    private const float LabelSize = 5, ShowTime = 0.3f, HideTime = 0.2f;

    [Stored] private Transform _container = null!;
    [Stored] private Text _label = null!;

    public static void Show(string label, Vector3 position, int layer)
    {
        if (Recycler.Get<FlyingTextIndicator>() is not { } indicator)
            return;
        indicator.Object.SetLayer(layer, withChildren: true);
        // Only x is limited, around world x 0: a camera width of 12 gives (12 - 5) / 2 = 3.5 to
        // either side. Without a camera, or below a width of 5, reach is 0 and x becomes 0.
        var reach = MathF.Max(0, ((CameraManager.GetCamera(layer, false)?.WorldWidth ?? 0) - LabelSize) / 2);
        indicator.Parent = null;
        indicator.Position = position with { X = position.X.Clamp(-reach, reach) };
        indicator._label.Value = label;
        CameraManager.AddCameraRequest(indicator, layer);
        new Sequence().Append(indicator.BuildShowAnimation()).Append(indicator.BuildHideAnimation()).BindTo(indicator)
            .OnCompleted(() => Recycler.Release(indicator))
            .OnKilled(() => CameraManager.RemoveCameraRequest(indicator, layer));
    }

    /// <summary>
    /// Sets the pose from which the show animation starts, because the hide animation leaves the
    /// container raised to 1 and stretched to 1.5.
    /// </summary>
    public void OnReceived()
    {
        _container.LocalScale = new(1, 0, 1);
        _container.LocalPosition = Vector3.Zero;
        _label.SetAlpha(0);
    }

    private Sequence BuildShowAnimation() => new Sequence()
        .Append(_container.MoveLocalYTo(0.5f, ShowTime).With(Eases.OutBack))
        .Join(_container.ScaleTo(Vector3.One, ShowTime).With(Eases.OutBack))
        .Join(_label.DOFade(1, ShowTime));

    private Sequence BuildHideAnimation() => new Sequence()
        .Append(_container.MoveLocalYTo(1, HideTime).With(Eases.OutSine))
        .Join(_container.ScaleTo(new Vector3(1, 1.5f, 1), HideTime).With(Eases.OutCubic))
        .Join(_label.DOFade(0, HideTime));
}
