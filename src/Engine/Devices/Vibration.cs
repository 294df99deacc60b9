namespace Engine;

/// <summary>A stretch of a vibration. Strength 0 is a pause, 255 the strongest.</summary>
public readonly record struct VibrationPart(int Milliseconds, int Strength);

/// <summary>Lets the device shake. This plain form only tells that it was asked to.</summary>
public class Vibration
{
    public virtual bool IsSupported => false;

    /// <summary>Raised also where nothing can shake, so that a debug overlay shows what a phone would do.</summary>
    public event Action<IReadOnlyList<VibrationPart>>? Played;

    /// <summary>Takes over from a vibration that still runs. False when the device cannot do it.</summary>
    /// <param name="repeatFrom">The part to go on with after the last one, until <see cref="Stop"/>; -1 plays once.</param>
    public bool Play(IReadOnlyList<VibrationPart> parts, int repeatFrom = -1)
    {
        Played.Raise(parts);
        if (!IsSupported)
            return false;
        Start(parts, repeatFrom);
        return true;
    }

    public virtual void Stop() { }
    protected virtual void Start(IReadOnlyList<VibrationPart> parts, int repeatFrom) { }
}
