using Lumora.Data;
using Lumora.Meta;
using Lumora.Story;

namespace Lumora.Online;

/// <summary>An episode is reported as a level, and each of its choices as a chunk of that.</summary>
public static class EpisodeAnalytics
{
    /// <summary>When the start-up has ended. Where missions lead, they end the levels, and not the episodes that they play.</summary>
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

    /// <summary>Each start and each restart, in every flow.</summary>
    public static void TrackStarted(EpisodeConfig config) => Analytics.Send(() => Analytics.TrackLevelStarted(RunOf(config)));

    public static void TrackComplete(EpisodeConfig config)
    {
        TrackEpisodeExplored(config);
        Analytics.Send(() => Analytics.TrackLevelCompleted(RunOf(config)));
    }

    public static void TrackFailed(EpisodeConfig config) => Analytics.Send(() => Analytics.TrackLevelFailed(RunOf(config)));

    /// <summary>She has seen where every choice of the episode leads, and the reward for that still waits.</summary>
    public static void TrackEpisodeExplored(EpisodeConfig config)
    {
        var (viewed, offered) = config.GetChoicesProgress();
        if (viewed == offered && !config.IsChoicesRewardCollected())
            Analytics.TrackEvent("episode_explored", config.Id);
    }

    public static void ChoiceStarted(EpisodeConfig config, int index) => Analytics.TrackChunkStarted(config.Id, index);
    public static void ChoiceCompleted() => Analytics.TrackChunkCompleted();
    public static void ChoiceFailed() => Analytics.TrackChunkFailed();

    // Nothing is reported of these.
    public static void ChoiceSelected(EpisodeConfig config, int index, int choiceIndex, ChoiceStageItemViewModel data) { }
    public static void ChoiceSuitStarted(EpisodeConfig config) { }
    public static void ChoiceSuitSelected(EpisodeConfig config, int index, bool isAds) { }

    // These two count in the save, whether or not reports are sent.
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
