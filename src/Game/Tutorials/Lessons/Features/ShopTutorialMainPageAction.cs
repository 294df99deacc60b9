using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>The moment for the lesson about the shop: at home, before anything else asks for her attention.</summary>
public sealed class ShopTutorialMainPageAction : IMainPageOpeningAction
{
    public static event Action? Fired;

    // Behind an event's board the shop is that board's, which has no boosters.
    public bool IsActive => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.BoostersShopCategory) && !TutorialController.IsRunning
        && GameService.CurrentGameContainer.IsMain && MainTopBar.Instance != null && MainTopBar.ShopButton.IsShown;

    /// <summary>The lesson has begun.</summary>
    public bool PreventOther => TutorialController.IsRunning;

    public Task Perform()
    {
        Fired.Raise();
        return Task.CompletedTask;
    }
}
