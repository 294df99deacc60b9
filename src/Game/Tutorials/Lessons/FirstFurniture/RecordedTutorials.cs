namespace Lumora.Tutorials;

/// <summary>A lesson without steps, which never runs: another lesson records it on its way. Lessons after it in the list wait for that.</summary>
public abstract class RecordedTutorial : TutorialRunnerWithDependency
{
    public override TutorialQueue Queue { get; } = [];
    public override void Prepare() { }
    public override void Subscribe() { }
    public override void Unsubscribe() { }
}

public sealed class GotPurseTutorial : RecordedTutorial
{
    public override TutorialId Id => TutorialId.GotPurse;
}

public sealed class HouseMergeTutorial : RecordedTutorial
{
    public override TutorialId Id => TutorialId.HouseMerge;
}

public sealed class MergeRewardZoneTutorialRunner : RecordedTutorial
{
    public override TutorialId Id => TutorialId.MergeRewardZone;
}

public sealed class MergeCosmeticBag : RecordedTutorial
{
    [Stored] private TutorialId _id;

    public override TutorialId Id => _id;
}
