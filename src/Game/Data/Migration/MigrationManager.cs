using Lumora.Heroine;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Online;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Data;

/// <summary>
/// Brings a save into line with a new version's content, once. An older version counts as new too, and so do a first start and
/// a game from the cloud. Any step may run again: whoever closes the game before <see cref="Finish"/> begins anew at the next start.
/// </summary>
public static partial class MigrationManager
{
    private static bool _hasFailed;
    /// <summary>Another one may arrive while the content loads.</summary>
    private static string? _version;

    /// <summary>In this order. No manager has been initialised yet.</summary>
    private static Action[] Steps =>
    [
        LogOutForTests,
        FixModifiers,
        FixBoardLevels,
        FixStoredLevels,
        MoveOldRewards,
        TriggerActionsDataManager.Migrate,
        SkinDataManager.Migrate,
        HouseDataManager.Migrate,
        FixMissions,
        CollectionsDataManager.MigrateUnlockedTokens,
        JoinFirstEpisode,
        CompleteChatsOfStories,
        FixLessons,
        AnalyticsDataManager.Migrate,
    ];

    private static MergeDataManager MergeDataManager => GameService.MainGameContainer.MergeDataManager;
    private static MergeRewardManager MergeRewardManager => GameService.MainGameContainer.MergeRewardManager;
    private static TaskRewardsDataManagerOld TaskRewardsDataManagerOld => GameService.MainGameContainer.TaskRewardsDataManagerOld;

    /// <summary>While loading, before any record is in use. Never fails.</summary>
    public static void Migrate()
    {
        _version = Version.CurrentConfigVersion;
        var isNewVersion = _version != Version.PreviousConfigVersion;
        if (isNewVersion)
        {
            Log.Info($"[Migration] From {Version.PreviousConfigVersion} to {_version}");
            // What leaves the board and what enters the reward queue lie in two files.
            DataFolder.WriteTogether();
        }
        // The board has to fit its size at every start.
        Run(() => BoardMigration.RunAtStart(isNewVersion), nameof(BoardMigration));
        if (isNewVersion)
            foreach (var step in Steps)
                Run(step, $"{step.Method.DeclaringType?.Name}.{step.Method.Name}");
    }

    /// <summary>The managers stand: with them the orders have had their share, and the next start need not migrate.</summary>
    public static void Finish()
    {
        if (!_hasFailed && _version == Version.CurrentConfigVersion)
            Version.Updated();
    }

    private static void Run(Action step, string name)
    {
        try
        {
            step();
        }
        catch (Exception e)
        {
            _hasFailed = true;
            Log.Exception(e, $"[Migration] {name}");
        }
    }

    /// <summary>Test builds try the login with each version.</summary>
    private static void LogOutForTests()
    {
        if (Version.Environment == VersionEnvironment.Dev)
            BackendManager.Logout();
    }

    private static void FixMissions()
    {
        if (MissionsDataManager.CurrentChapter is null)
            return;
        MissionsDataManager.Migrate();
        MissionsDataManager.Instance.Save();
    }

    /// <summary>What was one episode is two parts now, or was two and is one.</summary>
    private static void JoinFirstEpisode()
    {
        if (IsCompleted(EpisodeStorage.Episode_0_1))
        {
            Complete(EpisodeStorage.Episode_0_1_1);
            Complete(EpisodeStorage.Episode_0_1_2);
        }
        else if (IsCompleted(EpisodeStorage.Episode_0_1_2))
            Complete(EpisodeStorage.Episode_0_1);
    }

    /// <summary>The chats before these episodes were part of them once.</summary>
    private static void CompleteChatsOfStories()
    {
        foreach (var id in (string[])["EpisodeStory_1_1", "EpisodeStory_1_2", "EpisodeStory_1_3", "EpisodeStory_2_1", "EpisodeStory_2_2", "EpisodeStory_2_3"])
        {
            if (!NarrativeDataManager.IsStoryCompleted(id))
                continue;
            Complete(EpisodeStorage.FindConfig($"{id}.Dialogue"));
            Complete(EpisodeStorage.FindConfig(id.Replace("Story", "Dialogue")));
        }
    }

    private static bool IsCompleted(EpisodeConfig? story) => story != null && NarrativeDataManager.IsStoryCompleted(story.Id);

    private static void Complete(EpisodeConfig? story)
    {
        if (story != null && !IsCompleted(story))
            NarrativeDataManager.CompleteStory(story);
    }

    /// <summary>In the flow with missions some lessons have been joined, and others have come behind what she has learned.</summary>
    private static void FixLessons()
    {
        if (!ConstantsConfig.IsLinearFlow)
            return;
        // Today both come with the end of the opening, and then the first lessons on the board are still to be taught.
        if (TutorialDataManager.IsTutorialStepCompleted(TutorialId.EpisodeStory_0_2) && !TutorialDataManager.IsTutorialStepCompleted(TutorialId.IntroCartoonStory2))
            Complete(TutorialId.IntroCartoonStory2, TutorialId.House, TutorialId.MergeToDo);
        if (TutorialDataManager.IsTutorialStepCompleted(TutorialId.Decor))
            Complete(TutorialId.MergeToDo);
        if (TutorialDataManager.IsTutorialStepCompleted(TutorialId.Merge_3))
            Complete(TutorialId.UpgradeParent);
        Complete(TutorialId.Bucks, TutorialId.Gems);
    }

    private static void Complete(params ReadOnlySpan<TutorialId> lessons)
    {
        foreach (var id in lessons)
            if (!TutorialDataManager.IsTutorialStepCompleted(id))
                TutorialDataManager.CompleteTutorialStep(id);
    }
}
