using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Tutorials;

/// <summary>The hints of the album: they lead to a reward that can still be collected, by way of its category and its tab.</summary>
public sealed class CollectionsPopupSoftTutorial : BasePopupSoftTutorial<CollectionsPopup>
{
    public CollectionsPopupSoftTutorial()
    {
        RestartOnInputDown = RestartOnButtonClick = true;
        ActionsList = [ChangeCategory, ChangeTab, CollectReward];
    }

    protected override Func<BaseSoftTutorialAction?>[] ActionsList { get; }

    /// <summary>The category that still has a reward. Null while a tooltip is shown.</summary>
    private CollectionCategoryButton? Category => TooltipManager.IsShown ? null : Popup!.GetButtonWithNotification(ignoreCurrent: false);

    protected override void Subscribe()
    {
        base.Subscribe();
        TooltipManager.Shown += Pause;
        TooltipManager.Hidden += Restart;
        TabButton.TabSelected += Restart;
        TokensTabButton.ScrollStarted += Pause;
        TokensTabButton.ScrollCompleted += Restart;
    }

    protected override void UnSubscribe()
    {
        base.UnSubscribe();
        TooltipManager.Shown -= Pause;
        TooltipManager.Hidden -= Restart;
        TabButton.TabSelected -= Restart;
        TokensTabButton.ScrollStarted -= Pause;
        TokensTabButton.ScrollCompleted -= Restart;
    }

    private BaseSoftTutorialAction? ChangeCategory() => TooltipManager.IsShown ? null : PointAt(Popup!.GetButtonWithNotification(ignoreCurrent: true));
    private BaseSoftTutorialAction? ChangeTab() => PointAt(Category?.GetButtonWithNotification(ignoreCurrent: true));

    private BaseSoftTutorialAction? CollectReward() =>
        (Category?.GetButtonWithNotification(ignoreCurrent: false) as TokensTabButton)?.GetUncollectedReward(checkVisibility: true) is { } find ? new DoPointAction(find) : null;
}
