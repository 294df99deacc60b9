using Lumora.Online;
using Lumora.Story;

namespace Lumora.MiniGames;

public sealed class PickOutfitStageData : BaseMiniGameStageData<PickOutfitMiniGame>
{
    public override void AddStages(EpisodeConfig episode) => episode.AddStage(new PickOutfitStage(episode, this));
}

/// <summary>The stage of a story in which the player dresses Nola. Its host calls <see cref="PickOutfitMiniGame.SetupNola"/>.</summary>
public sealed class PickOutfitStage : BaseMiniGameStage<PickOutfitStageData, PickOutfitMiniGame>
{
    private readonly PickOutfitStageAnalyticsHelper _analytics;

    public PickOutfitStage(EpisodeConfig episode, PickOutfitStageData data) : base(episode, data) => _analytics = new(episode);

    protected override void CreateLevel()
    {
        base.CreateLevel();
        if (MiniGame != null)
            MiniGame.SetAnalytics(_analytics);
    }
}
