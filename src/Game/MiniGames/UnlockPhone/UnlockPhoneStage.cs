/*
 * Adds the phone game to an episode, between a stage that preloads the house and one that unloads
 * it, so the order of the AddStage calls matters.
 */
using Lumora.Story;

namespace Lumora.MiniGames;

public sealed class UnlockPhoneStageData : BaseMiniGameStageData<UnlockPhoneMiniGame>
{
    public override void AddStages(EpisodeConfig episode)
    {
        episode.AddStage(new PreloadHouseStage(episode));
        episode.AddStage(new UnlockPhoneStage(episode, this));
        episode.AddStage(new UnloadHouseStage(episode));
    }
}

public sealed class UnlockPhoneStage(EpisodeConfig episode, UnlockPhoneStageData data) : BaseMiniGameStage<UnlockPhoneStageData, UnlockPhoneMiniGame>(episode, data);
