namespace Engine;

/// <summary>A part of a vibration. A strength of 0 is a pause, 255 is the strongest.</summary>
public readonly record struct VibrationPart(int Milliseconds, int Strength);

/// <summary>Lets the device vibrate. This base class only reports that it was asked to.</summary>
public class Vibration
{
    public virtual bool IsSupported => false;

    /// <summary>Raised for every vibration, even where the device cannot vibrate, so that a debug overlay shows what a phone would do.</summary>
    public event Action<IReadOnlyList<VibrationPart>>? Played;

    /// <summary>Plays a vibration in place of one that still runs. Returns false when the device cannot vibrate.</summary>
    /// <param name="repeatFrom">The index of the part from which the vibration repeats until <see cref="Stop"/>. -1 plays it once.</param>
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
