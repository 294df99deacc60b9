using Lumora.Tutorials;

namespace Lumora.Data;

/// <summary>A condition that is met when the lesson is completed or skipped, or was learned along with another.</summary>
public sealed class TutorialCompleteTriggerData : BaseTriggerData
{
    public TutorialId Id;
}

public sealed class TutorialCompleteTrigger : BaseGenericFeatureTrigger<TutorialCompleteTriggerData>
{
    public TutorialCompleteTrigger(TutorialCompleteTriggerData data) : base(data)
    {
        if (!UnlockIf(TutorialController.IsStepCompleted(data.Id)))
            TutorialDataManager.Completed += OnComplete;
    }

    public override void Unsubscribe() => TutorialDataManager.Completed -= OnComplete;

    private void OnComplete(TutorialId id) => UnlockIf(id == Data.Id);
}
