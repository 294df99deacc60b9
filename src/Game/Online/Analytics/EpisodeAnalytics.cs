using Lumora.Story;

namespace Lumora.Online;

/// <summary>An episode is reported as a level, and each of its choices as a chunk of that.</summary>
public static class EpisodeAnalytics
{
    public static void TrackStarted(EpisodeConfig config) => Analytics.TrackLevelStarted(RunOf(config));

    public static void ChoiceStarted(EpisodeConfig config, int index) => Analytics.TrackChunkStarted(config.Id, index);
    public static void ChoiceCompleted() => Analytics.TrackChunkCompleted();
    public static void ChoiceFailed() => Analytics.TrackChunkFailed();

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
