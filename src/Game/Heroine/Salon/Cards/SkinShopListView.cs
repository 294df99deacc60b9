/*
 * Shows one recycled placeholder for each SkinShopData and finds a card's slot again by comparing
 * their data. Fill starts afresh, while SetSelected and SetCurrent only move marks between
 * existing slots.
 */
namespace Lumora.Heroine;

/// <summary>A row of looks, of which one may be selected and one is worn.</summary>
public sealed class SkinShopListView : HorizontalListView
{
    /// <summary>Whether the player can scroll the row. Lessons hold it still.</summary>
    public bool CanScroll { get; set; } = true;

    public IEnumerable<ShopElementPlaceholder> Placeholders => Items.Cast<ShopElementPlaceholder>();
    public ShopElementPlaceholder? SelectedItem => Placeholders.FirstOrDefault(static slot => slot.IsSelected);

    public void Fill(IEnumerable<SkinShopData> items)
    {
        Clear();
        foreach (var item in items)
        {
            var slot = Recycler.Get<ShopElementPlaceholder>()!;
            Add(slot);
            // With MaxX 500 and a width of 200, a slot at X 590 counts as in view and one at 600
            // does not.
            slot.Init(item, isInView: slot.LocalPosition.X < MaxX + slot.Width / 2);
        }
    }

    public void SetSelected(ShopSkinElement card)
    {
        // Touches only slots whose flag is wrong: the one selected before and the card's own.
        foreach (var slot in Placeholders.Where(slot => slot.IsSelected != (slot.Data == card.Data)))
            slot.IsSelected = !slot.IsSelected;
    }

    public void SetCurrent(ShopSkinElement card)
    {
        // Slots of other categories keep their mark.
        foreach (var slot in Placeholders.Where(slot => slot.Data.Category == card.Data.Category))
            slot.IsCurrent = slot.Data == card.Data;
    }

    public override void OnScroll(Vector2 scrollDelta)
    {
        if (CanScroll)
            base.OnScroll(scrollDelta);
    }

    protected override void OnLateUpdate()
    {
        IsPressed &= CanScroll;
        base.OnLateUpdate();
    }
}
