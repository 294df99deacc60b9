using Lumora.Heroine;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Online;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Data;

/// <summary>Adapts a save to the content of a new version, once. An older version counts as new too, and so do a first start and a save from the
/// cloud. Every step may run twice, because a game that is closed before <see cref="Finish"/> begins again at the next start.</summary>
public static partial class MigrationManager
{
    private static bool _hasFailed;
    /// <summary>The version that the save is being adapted to. A remote configuration may bring another one while content loads.</summary>
    private static string? _version;

    /// <summary>The steps of a migration, in their order. They run before any manager has been initialised.</summary>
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

    /// <summary>Adapts the save while the game loads, before any record is in use. It never throws.</summary>
    public static void Migrate()
    {
        _version = Version.CurrentConfigVersion;
        var isNewVersion = _version != Version.PreviousConfigVersion;
        if (isNewVersion)
        {
            Log.Info($"[Migration] From {Version.PreviousConfigVersion} to {_version}");
            // Tokens that leave the board enter the reward queue, which is another file.
            DataFolder.WriteTogether();
        }
        // The board must fit its size at every start, not only after an update.
        Run(() => BoardMigration.RunAtStart(isNewVersion), nameof(BoardMigration));
        if (isNewVersion)
            foreach (var step in Steps)
                Run(step, $"{step.Method.DeclaringType?.Name}.{step.Method.Name}");
    }

    /// <summary>Marks the migration as done. It is called when the managers have started, because adapting the orders is a part of it.</summary>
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

    /// <summary>Logs out in test builds, so that the login is tried with each version.</summary>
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

    /// <summary>Completes the parts of the first episode if the whole was completed, and the whole if its last part was. Versions differ in how they
    /// divide it.</summary>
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

    /// <summary>Completes the chats that belong to completed episodes. In older versions they were parts of the episodes.</summary>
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

    /// <summary>Completes lessons of the flow with missions that older versions did not have, or taught together with others.</summary>
    private static void FixLessons()
    {
        if (!ConstantsConfig.IsLinearFlow)
            return;
        // In the present version, both of these are completed at the end of the opening, before the first lessons on the board. If only the first one
        // is completed, an older version has already taught those lessons.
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
