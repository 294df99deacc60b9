using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>Starts the lesson about the shop on the main page, before anything else there asks for attention.</summary>
public sealed class ShopTutorialMainPageAction : IMainPageOpeningAction
{
    public static event Action? Fired;

    // After a visit to an event's board the shop still belongs to that board, and has no boosters.
    public bool IsActive => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.BoostersShopCategory) && !TutorialController.IsRunning
        && GameService.CurrentGameContainer.IsMain && MainTopBar.Instance != null && MainTopBar.ShopButton.IsShown;

    /// <summary>Whether the lesson has begun, which holds the page's other opening actions back.</summary>
    public bool PreventOther => TutorialController.IsRunning;

    public Task Perform()
    {
        Fired.Raise();
        return Task.CompletedTask;
    }
}
