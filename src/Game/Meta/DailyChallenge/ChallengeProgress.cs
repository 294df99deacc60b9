namespace Lumora.Meta;

/// <summary>How far one task has come, or how many of all tasks are done.</summary>
public readonly record struct ChallengeProgress(int Done, int Goal)
{
    public bool IsFinished => Done == Goal;
    public float Share => Goal > 0 ? Math.Clamp((float)Done / Goal, 0, 1) : 0;
    public string Label => $"{Done}/{Goal}";
}
