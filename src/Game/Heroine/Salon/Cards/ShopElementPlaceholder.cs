namespace Lumora.Heroine;

/// <summary>A look's place in the list. It holds a card only while it is on screen, for which it needs a renderer of the card's size.</summary>
public sealed class ShopElementPlaceholder : ListElement, Velmoran.UI.IReleasable
{
    public SkinShopData Data { get; private set; } = null!;
    public ShopSkinElement? Element { get; private set; }

    public bool IsSelected
    {
        get;
        set
        {
            field = value;
            Element?.DoHighlight(value).Forget();
        }
    }

    public bool IsCurrent
    {
        get => Data.IsCurrent;
        set
        {
            Data.IsCurrent = value;
            Element?.UpdateIndicators(animated: true);
        }
    }

    public void Init(SkinShopData itemData, bool isInView)
    {
        Data = itemData;
        // A camera tells only after a frame what has come into its view, and nothing to a placeholder that is handed out again within a frame.
        if (isInView || Get<Renderer>()!.IsVisible)
            Load();
    }

    public void OnReleased()
    {
        Unload();
        IsSelected = false;
    }

    protected override void OnBecameVisible() => Load();
    protected override void OnBecameInvisible() => Unload();

    private void Load()
    {
        if (Element != null || Recycler.Get<ShopSkinElement>() is not { } card)
            return;
        (Element = card).SetupToParent(this);
        card.Init(Data);
        if (IsSelected)
            card.DoHighlight(true).Forget();
    }

    private void Unload()
    {
        Recycler.Release(Element);
        Element = null;
    }
}
