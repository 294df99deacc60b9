namespace Lumora.Story;

/// <summary>A checkpoint. A story that falls back goes on with the stage after this one.</summary>
public sealed class CheckPointStage(EpisodeConfig episode) : BaseStage(episode)
{
    public override void Start() => OnComplete();
}
