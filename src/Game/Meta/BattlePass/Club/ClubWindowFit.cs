namespace Lumora.Meta;

/// <summary>Stretches the club's window from the top bar to the lower edge. On a low screen it shrinks, so that some levels stay in sight.</summary>
public sealed class ClubWindowFit : SafeAreaFit
{
    /// <summary>The height of the picture above the window.</summary>
    [Stored] private float _pictureHeight;
    /// <summary>The height of the window's part above the list.</summary>
    [Stored] private float _headHeight;
    /// <summary>The height of the window's part below the list.</summary>
    [Stored] private float _footHeight;
    /// <summary>The height of the list at which the whole window begins to shrink.</summary>
    [Stored] private float _leastHeight;
    [Stored] private Image _window = null!, _evening = null!, _frame = null!;
    /// <summary>Holds what moves with the upper edge of the list.</summary>
    [Stored] private Transform _head = null!;
    /// <summary>Holds what moves with the lower edge of the list.</summary>
    [Stored] private Transform _foot = null!;
    [Stored] private ScrollableListView _list = null!;

    public event Action? Fitted;

    protected override void Fit(Rect area)
    {
        var (top, bottom) = (area.MaxY - TopBarHeight, area.Y);
        var scale = MathF.Min(1, (top - bottom) / (_pictureHeight + _headHeight + _footHeight + _leastHeight));
        Transform.SetLocalScaleXY(scale);
        (top, bottom) = (top / scale - _pictureHeight, bottom / scale);
        Put(_window, top, bottom);
        (top, bottom) = (top - _headHeight, bottom + _footHeight);
        Put(_evening, top, bottom);
        Put(_frame, top + FrameWidth, bottom - FrameWidth);
        _head.SetLocalPositionY(top);
        _foot.SetLocalPositionY(bottom);
        _list.SetLocalPositionY((top + bottom) / 2);
        _list.BoxCollider!.Size = _list.BoxCollider.Size with { Y = top - bottom };
        Fitted.Raise();
    }

    private const float FrameWidth = 0.08f;

    private static void Put(Image image, float top, float bottom)
    {
        image.Size = image.Size with { Y = top - bottom };
        image.Transform.SetLocalPositionY((top + bottom) / 2);
    }
}
