namespace Lumora.Shop;

/// <summary>Points from the edge of the shop's list at a pack that is free now, while no such pack is in view.</summary>
public sealed class FreePackPointer : Component
{
    [Stored] private ShopFreeNotification _shopFreeNotification = null!;
    [Stored] private ShopWindowFit _window = null!;
    /// <summary>How far the middle of a card may be beyond the list's edge while its button can still be seen, in units of the world.</summary>
    [Stored] private float _margin;

    private CurrencyShopItem[] _freeItems = [];
    /// <summary>The direction in which the badge points: 1 up, -1 down, and 0 for no badge.</summary>
    private int _direction;
    private Bounds _area;

    public void Follow(IEnumerable<CurrencyShopItem> items) => _freeItems = [.. items.Where(static item => item.Product is FreePackProduct)];

    public void Stop()
    {
        (_freeItems, _direction) = ([], 0);
        _shopFreeNotification.Transform.SetLocalScaleXY(0);
    }

    protected override void OnLateUpdate()
    {
        var (area, direction) = (_window.ListArea, 0);
        CurrencyShopItem? target = null;
        foreach (var item in _freeItems)
        {
            if (item.FreePanel.FreePackController is not { IsFreeAvailable: true })
                continue;
            var height = _window.Transform.ToLocal(item.Position).Y - area.Center.Y;
            (target, direction) = (item, MathF.Abs(height) > area.Extents.Y + _margin ? Math.Sign(height) : 0);
            if (direction == 0)
                break;
        }

        if (direction == _direction && (direction == 0 || area == _area))
            return;
        (_direction, _area) = (direction, area);
        _shopFreeNotification.Init(area);
        if (direction == 0)
            _shopFreeNotification.ToggleContainer(false);
        else
            _shopFreeNotification.UpdateNotification(target!, visibleNumber: 0, isAboveList: direction > 0);
    }
}
