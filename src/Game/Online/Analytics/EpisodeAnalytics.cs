using Lumora.Data;
using Lumora.Meta;
using Lumora.Story;

namespace Lumora.Online;

/// <summary>Reports how players play the story: each episode is reported as a level, and each of its choices as a part of that level.</summary>
public static class EpisodeAnalytics
{
    /// <summary>
    /// Starts the reports about episodes. Called after the game has started. Where the story is played as missions, the end of a level is reported
    /// for the mission, and not for the episodes in it.
    /// </summary>
    public static void Init()
    {
        if (ConstantsConfig.IsDefaultFlow)
        {
            EpisodeConfig.StaticComplete += TrackComplete;
            EpisodeConfig.StaticFailed += TrackFailed;
        }
        else
        {
            EpisodeConfig.StaticComplete += TrackEpisodeExplored;
            MissionsDataManager.MissionCompleted += Analytics.TrackLevelCompleted;
        }
    }

    /// <summary>Reports that the player has started or restarted an episode.</summary>
    public static void TrackStarted(EpisodeConfig config) => Analytics.Send(() => Analytics.TrackLevelStarted(RunOf(config)));

    public static void TrackComplete(EpisodeConfig config)
    {
        TrackEpisodeExplored(config);
        Analytics.Send(() => Analytics.TrackLevelCompleted(RunOf(config)));
    }

    public static void TrackFailed(EpisodeConfig config) => Analytics.Send(() => Analytics.TrackLevelFailed(RunOf(config)));

    /// <summary>Reports that the player has seen all choices of an episode, if the reward for that has not been claimed yet.</summary>
    public static void TrackEpisodeExplored(EpisodeConfig config)
    {
        var (viewed, offered) = config.GetChoicesProgress();
        if (viewed == offered && !config.IsChoicesRewardCollected())
            Analytics.TrackEvent("episode_explored", config.Id);
    }

    public static void ChoiceStarted(EpisodeConfig config, int index) => Analytics.TrackChunkStarted(config.Id, index);
    public static void ChoiceCompleted() => Analytics.TrackChunkCompleted();
    public static void ChoiceFailed() => Analytics.TrackChunkFailed();

    // The following steps are not reported.
    public static void ChoiceSelected(EpisodeConfig config, int index, int choiceIndex, ChoiceStageItemViewModel data) { }
    public static void ChoiceSuitStarted(EpisodeConfig config) { }
    public static void ChoiceSuitSelected(EpisodeConfig config, int index, bool isAds) { }

    // The following methods change the saved game, whether or not reports are sent.
    public static void AddChoiceStage(EpisodeConfig config, int itemsLength, int choiceStageIndex) =>
        NarrativeDataManager.SetEpisodeChoicesAmount(config, choiceStageIndex, itemsLength);

    public static void AddViewedChoice(EpisodeConfig config, int choiceStageIndex, int index) =>
        NarrativeDataManager.AddViewedEpisodeChoice(config, choiceStageIndex, index);

    private static EpisodeRun RunOf(EpisodeConfig config) => new(config.Person, config.Id, config.TypeName)
    {
        IsEpisode = config.IsEpisode,
        SliceIndex = config.SliceIndex,
        ViewedChoicesCount = config.ViewedChoicesCount,
        RestartCount = config.RestartCount,
        UseSaveHerCount = StoryManager.UseSaveHerCount,
    };
}
