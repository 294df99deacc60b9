using Lumora.Online;

namespace Lumora.Story;

/// <summary>One option of a choice, as its stage and its button share it.</summary>
public sealed class ChoiceStageItemViewModel(ChoiceData data)
{
    /// <summary>Raised when the player has taken the option.</summary>
    public event Action? Select;

    public Sprite? Sprite => data.Sprite;
    public SkeletonData? SkeletonAsset => data.SkeletonAsset;
    public string Animation => data.Animation;
    public bool IsCorrect => data.IsCorrect;

    /// <summary>
    /// Whether the option costs a video. If no video is available, the option's button clears this for the rest of the story's run.
    /// </summary>
    public bool IsAds { get; set; }
    public RewardAdsPlacement AdPlacement { get; private set; } = RewardAdsPlacement.epic_choise_click;
    /// <summary>The option's position among all options of its stage, hidden ones included.</summary>
    public int Index { get; private set; }

    public void SetAds(bool isAds, RewardAdsPlacement placement, int index) => (IsAds, AdPlacement, Index) = (isAds, placement, index);
    public void SelectData() => Select.Raise();
}
