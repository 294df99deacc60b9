using Lumora.Tutorials;

namespace Lumora.Events;

/// <summary>Shows at home how the last season of the cup ended.</summary>
public sealed class ChampionsCupEventEndAction : IMainPageOpeningAction
{
    public bool IsActive => IsActiveAction();

    public static bool IsActiveAction() =>
        TutorialController.IsStepCompleted(TutorialId.ChampionsCupEvent) && ChampionsCupEventManager.IsUnlocked && ChampionsCupEventManager.IsRunning
        && ChampionsCupEventDataManager.PreviousLeagueType is not null && ChampionsCupEventManager.Results.Any();

    public static async Task PerformStatic()
    {
        // If the local clock is behind the server's, the last season still runs here, and the player's new
        // league is unknown until the season is fetched.
        if (!ChampionsCupEventDataManager.HasPlayedBefore)
            using (new BlockerScope(LayerHelper.MessageBox, true))
                await ChampionsCupEventManager.FetchEventData();
        if (IsActiveAction())
            await PopupAsyncManager.OpenAndWaitClose<ChampionsCupEventEndPopup>(new ChampionsCupEventEndPopup.Param([.. ChampionsCupEventManager.Results]));
    }

    public Task Perform() => PerformStatic();
}

/// <summary>
/// Shows at home that a season of the cup has begun, once for each season. Until the player has had the lesson about the cup, it is shown every time.
/// </summary>
public sealed class ChampionsCupEventStartAction : PopupOpeningAction<ChampionsCupEventSeasonStartPopup>
{
    public override bool IsActive => ChampionsCupEventManager.IsUnlocked && ChampionsCupEventManager.IsRunning
        && (!ChampionsCupEventDataManager.IsStartScreenSeen || !TutorialController.IsStepCompleted(TutorialId.ChampionsCupEvent));

    public override Task Perform()
    {
        ChampionsCupEventDataManager.OnStartScreenSeen();
        return base.Perform();
    }
}
