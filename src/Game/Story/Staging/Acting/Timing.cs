namespace Lumora.Story;

/// <summary>When a smooth change begins, how many seconds it takes, and along which curve it goes.</summary>
public readonly record struct Timing(float Time, float Seconds, Ease Ease)
{
    public float End => Time + Seconds;

    public float ShareAt(float time) => time >= End ? 1 : Ease((time - Time) / Seconds);
}
