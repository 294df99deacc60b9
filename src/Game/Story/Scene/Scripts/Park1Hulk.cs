namespace Lumora.Story;

/// <summary>The figure of a heavy runner, which tells the scene about every step and landing.</summary>
public sealed class Park1Hulk : BaseSkeletonStageAnimation
{
    /// <summary>The names of the events in the runner's clips for a landing, a step of the left foot and a step of the right foot.</summary>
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
