namespace Lumora;

/// <summary>Shows a short text that appears, rises and disappears.</summary>
public static class FloatingMessage
{
    private const float PopTime = 0.2f;

    private static FloatingMessageElement? _floatingMessage;
    private static bool _hearsViews;

    /// <summary>Shows the message in the middle of the screen, in front of everything else on the layer.</summary>
    public static void Show(string message, int layer)
    {
        if (CameraManager.GetCamera(layer, false) is { } camera)
            Show<FloatingMessageElement>(message, new(0, 0, camera.Transform.Position.Z + camera.Near + 1), layer, false, 2, 2, false);
    }

    /// <param name="newInstance">Whether to use a new element. Otherwise the shared one is used, which disappears with the next message, page or
    /// popup.</param>
    /// <param name="duration">The duration of the rise, in seconds.</param>
    public static void Show<T>(string message, Vector3 position, int layer, bool newInstance, float moveY, float duration, bool fade)
        where T : FloatingMessageElement
    {
        if ((newInstance ? Recycler.Get<T>() : TakeShared<T>()) is not { } element)
            return;
        CameraManager.AddCameraRequest(element, layer);
        element.Scale = Vector3.Zero;
        element.Position = position;
        element.Text.Value = message;
        element.Text.SetAlpha(fade ? 0 : 1);
        element.Object.SetLayer(layer, withChildren: true);

        var sequence = new Sequence();
        Pop(1);
        sequence.Append(element.Transform.MoveYTo(position.Y + moveY, duration));
        Pop(0);
        sequence.BindTo(element)
            .OnCompleted(() => Release(element))
            .OnKilled(() => CameraManager.RemoveCameraRequest(element, layer));

        void Pop(float to)
        {
            sequence.Append(element.Transform.ScaleTo(to, PopTime));
            if (fade)
                sequence.Join(element.Text.DOFade(to, PopTime));
        }
    }

    private static FloatingMessageElement? TakeShared<T>() where T : FloatingMessageElement
    {
        if (!_hearsViews)
        {
            _hearsViews = true;
            BasePage.OpenStart += static _ => Release(_floatingMessage);
            BasePopup.OpenStart += static _ => Release(_floatingMessage);
        }
        if (_floatingMessage == null)
            return _floatingMessage = Recycler.Get<T>();
        _floatingMessage.KillTweens();
        return _floatingMessage;
    }

    private static void Release(FloatingMessageElement? element)
    {
        if (ReferenceEquals(element, _floatingMessage))
            _floatingMessage = null;
        Recycler.Release(element);
    }
}
