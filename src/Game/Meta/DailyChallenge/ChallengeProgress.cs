namespace Lumora.Meta;

/// <summary>The progress of one task, or the number of completed tasks out of all.</summary>
public readonly record struct ChallengeProgress(int Done, int Goal)
{
    public bool IsFinished => Done == Goal;
    public float Share => Goal > 0 ? Math.Clamp((float)Done / Goal, 0, 1) : 0;
    public string Label => $"{Done}/{Goal}";
}
