namespace Lumora.Shop;

/// <summary>The list of categories behind one tab of the shop. They come from the <see cref="ShopPool"/> and return there.</summary>
public sealed class ShopListView : LockableVerticalListView
{
    public void Remove(ListElement element) => Remove(Items.IndexOf(element));

    /// <summary>Scrolls smoothly to an element. No tap counts on the way, because what comes up under the finger may cost money.</summary>
    public async Task DoShow(int index, AnchorPosition anchorPosition, float duration)
    {
        if ((uint)index >= (uint)Count)
            return;
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        StopScrolling();
        await Container.MoveLocalYTo(ContainerPositionFor(index, anchorPosition).Y, duration).With(Eases.InOutSine).BindTo(this).Ended(Alive);
    }

    protected override void Release(ListElement element) => ShopPool.Release(element);

    protected override void OnWake()
    {
        base.OnWake();
        RegisterLockGroup(nameof(ShopListView));
    }
}
