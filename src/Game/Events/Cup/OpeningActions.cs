using Lumora.Tutorials;

namespace Lumora.Events;

/// <summary>Shows how the last season ended.</summary>
public sealed class ChampionsCupEventEndAction : IMainPageOpeningAction
{
    public bool IsActive => IsActiveAction();

    public static bool IsActiveAction() =>
        TutorialController.IsStepCompleted(TutorialId.ChampionsCupEvent) && ChampionsCupEventManager.IsUnlocked && ChampionsCupEventManager.IsRunning
        && ChampionsCupEventDataManager.PreviousLeagueType is not null && ChampionsCupEventManager.Results.Any();

    public static async Task PerformStatic()
    {
        // By a clock that is behind the server's the season still runs, and the league to name is not known yet.
        if (!ChampionsCupEventDataManager.HasPlayedBefore)
            using (new BlockerScope(LayerHelper.MessageBox, true))
                await ChampionsCupEventManager.FetchEventData();
        if (IsActiveAction())
            await PopupAsyncManager.OpenAndWaitClose<ChampionsCupEventEndPopup>(new ChampionsCupEventEndPopup.Param([.. ChampionsCupEventManager.Results]));
    }

    public Task Perform() => PerformStatic();
}

/// <summary>Opens each season once, and again until the player has learned the way to the table.</summary>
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
