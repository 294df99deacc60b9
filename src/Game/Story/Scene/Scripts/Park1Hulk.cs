namespace Lumora.Story;

/// <summary>A heavy runner, who tells the scene when he lands.</summary>
public sealed class Park1Hulk : BaseSkeletonStageAnimation
{
    /// <summary>What his clips call out.</summary>
    [Stored] private string _jump = "", _stepL = "", _stepR = "";

    public event Action? Jump, Step;

    public override void Init()
    {
        base.Init();
        Skeleton.State.Event -= AnimationStateOnEvent;
        Skeleton.State.Event += AnimationStateOnEvent;
    }

    private void AnimationStateOnEvent(TrackEntry entry, ClipEvent called)
    {
        if (called.Name == _jump)
            Jump.Raise();
        else if (called.Name == _stepL || called.Name == _stepR)
            Step.Raise();
    }
}
