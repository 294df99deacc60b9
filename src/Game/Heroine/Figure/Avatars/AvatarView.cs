/*
 * Builds one combined look from nine indexes: each one in AvatarViewData picks a skin name from
 * its list in AvatarView, and the names go to the skeleton together with the base skin.
 */
namespace Lumora.Heroine;

/// <summary>A figure that is put together from lists of its skeleton's skins. It begins with the first skin of each list.</summary>
public sealed class AvatarView : Component
{
    public List<string> EyesBrowsSkins = [], EyesSkins = [], Glasses = [], Hairstyles = [], Mouths = [], Noses = [];
    public List<string> Pants = [], Shoes = [], Shirts = [];

    [Stored] private SkeletonAnimation _skeletonAnimation = null!;
    [Stored] private string _baseSkin = "default";

    public SkeletonAnimation SkeletonAnimation => _skeletonAnimation;

    /// <summary>
    /// An index outside its list throws before Wear is called, so the former look stays. OnWake
    /// asks for index 0 everywhere, so no list may be empty by then.
    /// </summary>
    public void UpdateCharacterSkin(AvatarViewData data)
    {
        _skeletonAnimation.Wear(
            _baseSkin, EyesBrowsSkins[data.SelectedEyeBrowsIndex], EyesSkins[data.SelectedEyesIndex], Glasses[data.SelectedGlassesIndex],
            Hairstyles[data.SelectedHairstyleIndex], Mouths[data.SelectedMouthIndex], Noses[data.SelectedNoseIndex],
            Pants[data.SelectedPantsIndex], Shoes[data.SelectedShoesIndex], Shirts[data.SelectedShirtIndex]);
        // Without this, slots could keep attachments of the former look that the new skins don't
        // replace.
        _skeletonAnimation.Skeleton.SetSlotsToSetupPose();
    }

    protected override void OnWake() => UpdateCharacterSkin(new());
}

public sealed class AvatarViewData
{
    public int SelectedEyeBrowsIndex, SelectedEyesIndex, SelectedGlassesIndex, SelectedHairstyleIndex, SelectedMouthIndex, SelectedNoseIndex;
    public int SelectedPantsIndex, SelectedShoesIndex, SelectedShirtIndex;
}
