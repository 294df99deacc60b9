namespace Lumora.Story;

/// <summary>
/// New contacts for the last slice of a story. An earlier slice uses this reward up without effect, and the next run adds it again.
/// </summary>
public sealed class UnlockPersonReward(params Person[] persons) : BaseStoryReward
{
    public override bool KeepOnRestart => true;

    public override void ApplyReward(bool isStoryCompleted)
    {
        if (isStoryCompleted)
            Array.ForEach(persons, PersonManager.Unlock);
    }

    public override string ToString() => "Person Unlock : " + Listed(persons);
}
