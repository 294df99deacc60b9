namespace Lumora.Story;

/// <summary>
/// New contacts that the player gets by completing the last slice of a story. After an earlier slice the reward has no effect, and the next run adds
/// it again.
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
