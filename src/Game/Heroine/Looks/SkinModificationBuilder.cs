using Velmoran.AssetManagement;

namespace Lumora.Heroine;

/// <summary>A look of Nola's: for each category a skin, a colour or both. It fits any figure whose skeleton is from hers.</summary>
public sealed class SkinModificationBuilder
{
    private const string CompositeName = "avatar-base";

    private static SkinModificationBuilder? _current;

    private Dictionary<SkinCategory, string> _skeletonSkins = [];
    private Dictionary<SkinCategory, Color> _skeletonSlotColors = [];

    /// <summary>The look that Nola wears now, including what is only tried on.</summary>
    public static SkinModificationBuilder Current
    {
        get => _current ??= SkinDataManager.GetCurrentSkinBuilder();
        set => _current = value;
    }

    /// <summary>Returns to the saved look. Figures show it when it is next applied.</summary>
    public static void ResetCurrent() => _current = null;

    public string? GetSkin(SkinCategory category) => _skeletonSkins.GetValueOrDefault(category);
    public Color? GetColor(SkinCategory category) => _skeletonSlotColors.TryGetValue(category, out var color) ? color : null;
    public void SetSkin(SkinCategory category, string skin) => _skeletonSkins[category] = skin;
    public void SetColor(SkinCategory category, Color color) => _skeletonSlotColors[category] = color;

    /// <summary>Puts an item on the look, in place of all that its category held before.</summary>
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
    /// Puts the look on a figure, inside the call if its skeleton has all skins, otherwise once they are loaded. If a skin cannot be had, only the
    /// colours change. If a newer look is asked for meanwhile, nothing does.
    /// </summary>
    /// <param name="errorResolver">Decides what follows when a load fails. Without one, the load is tried again every frame.</param>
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

    /// <summary>Loads the look's skins into the figure's skeleton data without showing them. The figure's other loads go on.</summary>
    public Task PreloadSkins(SkeletonAnimation skeletonAnimation) => Preload(skeletonAnimation, [.. _skeletonSkins.Values]);

    /// <summary>Loads the named skins into the figure's skeleton data without showing them. The figure's other loads are cancelled first.</summary>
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

    /// <summary>Takes off the hat when the hairstyle leaves no room for it, as a turban does, unless the hat hides all of the hair.</summary>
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

    /// <summary>Colours brows, lips and skin. Hair and outfits are drawn in their own colours.</summary>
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
