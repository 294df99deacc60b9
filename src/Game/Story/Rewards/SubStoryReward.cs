namespace Lumora.Story;

/// <summary>A story that was played inside another one, and counts as completed together with it.</summary>
public sealed class SubStoryReward(EpisodeConfig completed) : BaseStoryReward
{
    public override void ApplyReward(bool isStoryCompleted) => NarrativeDataManager.CompleteStory(completed);
    public override string ToString() => $"Sub story : {completed.Id}";
}
