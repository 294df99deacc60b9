/*
 * Adds three stages to an episode, in this order: the house is preloaded in close-up, the cleaning
 * game runs with this data, and the house is unloaded again.
 */
using Lumora.House;
using Lumora.Story;

namespace Lumora.MiniGames;

public sealed class CleanSkeletonStageData : BaseMiniGameStageData<CleanSkeletonMiniGame>
{
    public override void AddStages(EpisodeConfig episode)
    {
        episode.AddStage(new PreloadHouseStage(episode, HouseFraming.CloseUp));
        episode.AddStage(new CleanSkeletonStage(episode, this));
        episode.AddStage(new UnloadHouseStage(episode));
    }
}

public sealed class CleanSkeletonStage(EpisodeConfig episode, CleanSkeletonStageData data)
    : BaseMiniGameStage<CleanSkeletonStageData, CleanSkeletonMiniGame>(episode, data);
