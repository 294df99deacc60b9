using Velmoran.AssetManagement;

namespace Lumora.Heroine;

/// <summary>A look of the heroine: for each category a skin, a colour or both. It goes on any figure that is from her skeleton.</summary>
public sealed class SkinModificationBuilder
{
    private const string CompositeName = "avatar-base";

    private static SkinModificationBuilder? _current;

    private Dictionary<SkinCategory, string> _skeletonSkins = [];
    private Dictionary<SkinCategory, Color> _skeletonSlotColors = [];

    /// <summary>What she wears now, previews included.</summary>
    public static SkinModificationBuilder Current
    {
        get => _current ??= SkinDataManager.GetCurrentSkinBuilder();
        set => _current = value;
    }

    /// <summary>Back to the saved look. Figures show it when it is next applied.</summary>
    public static void ResetCurrent() => _current = null;

    public string? GetSkin(SkinCategory category) => _skeletonSkins.GetValueOrDefault(category);
    public Color? GetColor(SkinCategory category) => _skeletonSlotColors.TryGetValue(category, out var color) ? color : null;
    public void SetSkin(SkinCategory category, string skin) => _skeletonSkins[category] = skin;
    public void SetColor(SkinCategory category, Color color) => _skeletonSlotColors[category] = color;

    /// <summary>Nothing stays of what the item's category held before.</summary>
    public void Change(BaseSkinItemData suit)
    {
        RemoveSkin(suit.Category);
        suit.ApplyTo(this);
    }

    public void RemoveSkin(SkinCategory category)
    {
        _skeletonSkins.Remove(category);
        _skeletonSlotColors.Remove(category);
    }

    public void Clear()
    {
        _skeletonSkins.Clear();
        _skeletonSlotColors.Clear();
    }

    public SkinModificationBuilder Copy() => new() { _skeletonSkins = new(_skeletonSkins), _skeletonSlotColors = new(_skeletonSlotColors) };

    public bool IsHeadChanged() => _skeletonSkins.Keys.Concat(_skeletonSlotColors.Keys).Any(SkinManager.IsChangingHead);
    public bool IsBodyChanged() => _skeletonSkins.Keys.Concat(_skeletonSlotColors.Keys).Any(SkinManager.IsChangingBody);

    /// <summary>
    /// Inside the call when the skeleton has all skins. Until they have come the figure keeps its look; if one cannot be
    /// had it keeps its skins and takes the colours, and if a newer look is asked for meanwhile, this one sets nothing.
    /// </summary>
    /// <param name="errorResolver">Without one, a load that fails is tried again every frame.</param>
    public async Task ApplyTo(SkeletonAnimation skeletonAnimation, ILoadingErrorResolver? errorResolver = null)
    {
        // The salon goes on changing the builder while skins load.
        var look = Copy();
        var loads = DataLoaderCache.Of(skeletonAnimation);
        loads.CancelAll();
        var wanted = loads.Token;
        var (composite, isWhole) = (new Skin(CompositeName), true);
        Skin? hair = null;
        foreach (var (category, name) in look._skeletonSkins.Where(static worn => IsNamed(worn.Value)))
        {
            var skin = await loads.GetSkin(skeletonAnimation, name, errorResolver);
            if (skin is not null)
                composite.Add(skin);
            else
                isWhole = false;
            if (wanted.IsCancellationRequested)
                return;
            if (category == SkinCategory.Hair)
                hair = skin;
        }
        if (hair is not null)
            TakeOffHat(skeletonAnimation.Skeleton.Data, composite, hair);

        if (isWhole)
        {
            skeletonAnimation.Skeleton.Skin = composite;
            skeletonAnimation.Skeleton.SetSlotsToSetupPose();
            skeletonAnimation.Update(0);
        }
        look.LayColors(skeletonAnimation);
    }

    /// <summary>Brings the look's skins into the figure's skeleton data and shows nothing. Other loads go on.</summary>
    public Task PreloadSkins(SkeletonAnimation skeletonAnimation) => Preload(skeletonAnimation, [.. _skeletonSkins.Values]);

    /// <summary>Ends the figure's other loads first.</summary>
    public Task PreloadSkins(SkeletonAnimation skeletonAnimation, string[] skins)
    {
        DataLoaderCache.Of(skeletonAnimation).CancelAll();
        return Preload(skeletonAnimation, skins);
    }

    public static void ApplyColorToSlots(SkeletonAnimation skeletonAnimation, Color color, IEnumerable<string> slots)
    {
        foreach (var name in slots)
            if (skeletonAnimation.Skeleton.FindSlot(name) is { } slot)
                slot.Color = color;
            else
                Log.Error(name, skeletonAnimation);
    }

    public static void ApplyLipsColor(SkeletonAnimation skeletonAnimation, Color color) => ApplyColorToSlots(skeletonAnimation, color, SkinStorage.SlotLists.Lips.Slots);
    public static void ApplyEyebrowColor(SkeletonAnimation skeletonAnimation, Color color) => ApplyColorToSlots(skeletonAnimation, color, SkinStorage.SlotLists.Eyebrows.Slots);

    public static void ApplySkinColor(SkeletonAnimation skeletonAnimation, Color color)
    {
        var lists = SkinStorage.SlotLists;
        foreach (var list in (SlotListData[])[lists.Body, lists.Cheeks, lists.Hands, lists.Head, lists.Hair])
            ApplyColorToSlots(skeletonAnimation, color, list.Slots);
    }

    // A turban leaves no room for a hat, unless that hides all of the hair.
    private static void TakeOffHat(SkeletonData data, Skin look, Skin hair)
    {
        if (data.FindSlot("hairFront") is not { Index: var front } || look.Get(front, "hairFront") != hair.Get(front, "hairFront"))
            return;
        foreach (var name in (string[])["hat", "hatBack"])
            if (data.FindSlot(name) is { Index: var slot } && hair.Get(slot, name) is { } nothing)
                look.Set(slot, name, nothing);
    }

    private static bool IsNamed(string? skin) => !string.IsNullOrEmpty(skin);

    private static async Task Preload(SkeletonAnimation figure, string[] skins)
    {
        var loads = DataLoaderCache.Of(figure);
        foreach (var name in skins.Where(IsNamed))
            if (figure != null)
                (await loads.GetSkin(figure, name, null))?.Prepare();
    }

    // Hair and outfits are drawn in their own colours.
    private void LayColors(SkeletonAnimation figure)
    {
        if (GetColor(SkinCategory.EyeBrows) is { } brows)
            ApplyEyebrowColor(figure, brows);
        if (GetColor(SkinCategory.Lips) is { } lips)
            ApplyLipsColor(figure, lips);
        if (GetColor(SkinCategory.SkinTone) is { } tone)
            ApplySkinColor(figure, tone);
    }
}
