using Lumora.Tutorials;

namespace Lumora.Data;

/// <summary>The lesson is completed.</summary>
public sealed class TutorialCompleteTriggerData : BaseTriggerData
{
    public TutorialId Id;
}

public sealed class TutorialCompleteTrigger : BaseGenericFeatureTrigger<TutorialCompleteTriggerData>
{
    public TutorialCompleteTrigger(TutorialCompleteTriggerData data) : base(data)
    {
        if (!UnlockIf(TutorialController.IsStepCompleted(data.Id)))
            TutorialController.Complete += OnComplete;
    }

    public override void Unsubscribe() => TutorialController.Complete -= OnComplete;

    private void OnComplete(TutorialId id) => UnlockIf(id == Data.Id);
}
