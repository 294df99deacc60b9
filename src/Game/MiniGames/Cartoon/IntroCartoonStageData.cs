using Lumora.Story;

namespace Lumora.MiniGames;

/// <summary>A cartoon that is played before the story goes on.</summary>
public sealed class IntroCartoonStageData : BaseStageData
{
    [Stored] private IntroCartoonVideo _cartoon = null!;

    public IntroCartoonVideo Cartoon => _cartoon;

    public override void AddStages(EpisodeConfig episode) => episode.AddStage(new IntroCartoonStage(episode, this));

    /// <summary>Behind the splash, so that the first clip is there when it lifts.</summary>
    public override Task Load() => _cartoon.Prepare();
    public override Task ReadAhead() => _cartoon.Prepare();
}
