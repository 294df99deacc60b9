namespace Lumora.Shop;

/// <summary>The categories behind one tab. They go back to the <see cref="ShopPool"/>.</summary>
public sealed class ShopListView : LockableVerticalListView
{
    private Tween? _glide;

    public void Remove(ListElement element) => Remove(Items.IndexOf(element));

    /// <summary>Glides there, unless the player takes over.</summary>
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
