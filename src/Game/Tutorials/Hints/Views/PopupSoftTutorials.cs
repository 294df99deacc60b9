using Lumora.Meta;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The hints of a story's end: the hand points at the button that leads on.</summary>
public sealed class StoryCompletePageSoftTutorial : BasePopupSoftTutorial<StoryCompletePopup>
{
    public StoryCompletePageSoftTutorial()
    {
        RestartOnButtonClick = true;
        // Only one of the two buttons is shown.
        ActionsList = [Choices, ClickOk];
    }

    protected override Func<BaseSoftTutorialAction?>[] ActionsList { get; }

    private BaseSoftTutorialAction? Choices() => PointAt(Popup!.GetOrNoButtons.NoButton);
    private BaseSoftTutorialAction? ClickOk() => PointAt(Popup!.ButtonOk, BelowLabel);
}

/// <summary>The hints of the day's challenge: the hand points at the way out, because the popup has nothing else to do.</summary>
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

/// <summary>The hints of the daily gift: the hand points at the button that takes it without a video.</summary>
public sealed class DailyRewardPopupSoftTutorial : BasePopupSoftTutorial<DailyRewardPopup>
{
    public DailyRewardPopupSoftTutorial()
    {
        RestartOnButtonClick = true;
        ActionsList = [Close];
    }

    protected override Func<BaseSoftTutorialAction?>[] ActionsList { get; }

    private BaseSoftTutorialAction? Close() => PointAt(Popup!.GetOrNoButton.NoButton);
}
