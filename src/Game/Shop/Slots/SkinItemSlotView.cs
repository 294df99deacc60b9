using Lumora.Heroine;

namespace Lumora.Shop;

/// <summary>A look among the contents of an offer. It comes from the <see cref="Recycler"/>.</summary>
public sealed class SkinItemSlotView : ListElement, Velmoran.UI.IReleasable
{
    [Stored] private SpriteSkinIcon _icon = null!;

    /// <summary>Shows a look. Its picture fades in when it is loaded.</summary>
    public Task SetData(BundleProduct.SkinSlot itemSlot)
    {
        _icon.OnReceived();
        return _icon.Load(new(SkinStorage.SkinIconStorage), SkinManager.GetIconName(itemSlot.Category, itemSlot.Id));
    }

    public void OnReleased() => _icon.OnReleased();
}
