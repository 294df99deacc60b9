namespace Engine;

/// <summary>Plays the mixed sound, which has two channels of floats at 48 kHz.</summary>
public interface ISpeakers : IDisposable
{
    /// <summary>Begins to ask for sound on a thread of its own. The samples are left and right in turn.</summary>
    void Start(Action<Span<float>> fill);

    /// <summary>Stops asking for sound. A request that is under way has ended when this returns.</summary>
    void Stop();

    /// <summary>Asks for so many seconds at once, because nobody will answer for a moment. Called between start and stop.</summary>
    void PlayAhead(double seconds) { }
}

public static class Sounds
{
    /// <summary>The volume of everything that is heard, from 0 to 1.</summary>
    public static float ListenerVolume
    {
        get => Game.Current.Part<Mixer>().Volume;
        set => Game.Current.Part<Mixer>().Volume = Math.Clamp(value, 0, 1);
    }

    internal static void StepFrame() => Game.Current.Part<Mixer>().StepFrame();
}
