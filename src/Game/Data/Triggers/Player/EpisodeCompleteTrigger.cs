/*
 * Unlocks at once if the story is already completed, and otherwise tests again whenever a story
 * completes.
 */
using Lumora.Story;

namespace Lumora.Data;

/// <summary>A condition that is met when the story is completed with all its parts.</summary>
public sealed class EpisodeCompleteTriggerData : BaseTriggerData
{
    public string EpisodeId = "";
}

public sealed class EpisodeCompleteTrigger : BaseGenericFeatureTrigger<EpisodeCompleteTriggerData>
{
    public EpisodeCompleteTrigger(EpisodeCompleteTriggerData data) : base(data)
    {
        if (!UnlockIf(IsMet))
            NarrativeDataManager.StoryCompleted += OnStoryCompleted;
    }

    private bool IsMet => NarrativeDataManager.IsStoryCompleted(Data.EpisodeId);

    public override void Unsubscribe() => NarrativeDataManager.StoryCompleted -= OnStoryCompleted;

    /// <summary>
    /// The id is ignored and the state is read again, so the unlock relies on IsStoryCompleted
    /// being true by the time the event is raised.
    /// </summary>
    private void OnStoryCompleted(string id) => UnlockIf(IsMet);
}
