namespace Engine;

/// <summary>Takes the mixed sound: 48 kHz, two channels, floats.</summary>
public interface ISpeakers : IDisposable
{
    /// <summary>From now on asks for sound on a thread of its own: left and right in turn.</summary>
    void Start(Action<Span<float>> fill);

    /// <summary>Asks no more. A request that is under way has ended when this returns.</summary>
    void Stop();

    /// <summary>Between start and stop: asks for so much at once, because nobody will answer for a moment.</summary>
    void PlayAhead(double seconds) { }
}

public static class Sounds
{
    /// <summary>Above all sources.</summary>
    public static float ListenerVolume
    {
        get => Game.Current.Part<Mixer>().Volume;
        set => Game.Current.Part<Mixer>().Volume = Math.Clamp(value, 0, 1);
    }

    internal static void StepFrame() => Game.Current.Part<Mixer>().StepFrame();
}
