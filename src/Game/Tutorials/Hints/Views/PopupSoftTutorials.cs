using Lumora.Meta;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The way on from the end of a story.</summary>
public sealed class StoryCompletePageSoftTutorial : BasePopupSoftTutorial<StoryCompletePopup>
{
    public StoryCompletePageSoftTutorial()
    {
        RestartOnButtonClick = true;
        // Only one of them is shown.
        ActionsList = [Choices, ClickOk];
    }

    protected override Func<BaseSoftTutorialAction?>[] ActionsList { get; }

    private BaseSoftTutorialAction? Choices() => PointAt(Popup!.GetOrNoButtons.NoButton);
    private BaseSoftTutorialAction? ClickOk() => PointAt(Popup!.ButtonOk, BelowLabel);
}

/// <summary>There is nothing to do but to play, so the hand shows the way out.</summary>
public sealed class DailyChallengePopupSoftTutorial : BasePopupSoftTutorial<DailyChallengePopup>
{
    public DailyChallengePopupSoftTutorial()
    {
        RestartOnInputDown = true;
        ActionsList = [Exit];
    }

    protected override Func<BaseSoftTutorialAction?>[] ActionsList { get; }

    private BaseSoftTutorialAction? Exit() => PointAt(Popup!.BackButton);
}

/// <summary>The gift can be taken without a video, too.</summary>
public sealed class DailyRewardPopupSoftTutorial : BasePopupSoftTutorial<DailyRewardPopup>
{
    public DailyRewardPopupSoftTutorial() => ActionsList = [Close];

    protected override Func<BaseSoftTutorialAction?>[] ActionsList { get; }

    private BaseSoftTutorialAction? Close() => PointAt(Popup!.GetOrNoButton.NoButton);
}
