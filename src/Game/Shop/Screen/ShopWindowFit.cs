namespace Lumora.Shop;

/// <summary>Stretches the shop's window from the top bar to the lower edge of the screen.</summary>
public sealed class ShopWindowFit : SafeAreaFit
{
    /// <summary>The distance from the top bar to the window.</summary>
    [Stored] private float _above;
    /// <summary>The distance from the window to the lower edge of the screen.</summary>
    [Stored] private float _below;
    /// <summary>The distance from the window's upper edge to that of the lists.</summary>
    [Stored] private float _headHeight;
    /// <summary>The distance from the window's lower edge to that of the lists.</summary>
    [Stored] private float _footHeight;
    [Stored] private Image _panel = null!;
    /// <summary>Holds what moves with the upper edge of the lists.</summary>
    [Stored] private Transform _head = null!;
    /// <summary>Holds what moves with the lower edge of the lists.</summary>
    [Stored] private Transform _foot = null!;
    [Stored] private ShopListView[] _lists = [];

    /// <summary>The visible area of the lists, in the window's own units.</summary>
    public Bounds ListArea { get; private set; }

    protected override void Fit(Rect area)
    {
        var (top, bottom) = (area.MaxY - TopBarHeight - _above, area.Y + _below);
        _panel.Size = _panel.Size with { Y = top - bottom };
        _panel.Transform.SetLocalPositionY((top + bottom) / 2);
        (top, bottom) = (top - _headHeight, bottom + _footHeight);
        _head.SetLocalPositionY(top);
        _foot.SetLocalPositionY(bottom);
        foreach (var list in _lists)
        {
            list.SetLocalPositionY((top + bottom) / 2);
            list.BoxCollider!.Size = list.BoxCollider.Size with { Y = top - bottom };
        }
        ListArea = new(new(0, (top + bottom) / 2, 0), new(_panel.Size.X, top - bottom, 0));
    }
}
