namespace Lumora.Shop;

/// <summary>The list of categories behind one tab of the shop. They come from the <see cref="ShopPool"/> and return there.</summary>
public sealed class ShopListView : LockableVerticalListView
{
    private Tween? _glide;

    public void Remove(ListElement element) => Remove(Items.IndexOf(element));

    /// <summary>Scrolls smoothly to an element, unless the player takes over.</summary>
    public Task DoShow(int index, AnchorPosition anchorPosition, float duration)
    {
        if ((uint)index >= (uint)Count)
            return Task.CompletedTask;
        StopScrolling();
        _glide?.Kill();
        _glide = Container.MoveLocalYTo(ContainerPositionFor(index, anchorPosition).Y, duration).With(Eases.InOutSine).BindTo(this);
        return _glide.Ended(Alive).DoneWith(Alive);
    }

    public override void OnDown(InputPoint point)
    {
        _glide?.Kill();
        base.OnDown(point);
    }

    protected override void Release(ListElement element) => ShopPool.Release(element);

    protected override void OnWake()
    {
        base.OnWake();
        RegisterLockGroup(nameof(ShopListView));
    }
}
