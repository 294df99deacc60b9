namespace Engine;

/// <summary>Takes the mixed sound: 48 kHz, two channels, floats.</summary>
public interface ISpeakers : IDisposable;

/// <summary>A sound made from a recipe, rendered once when first needed.</summary>
public sealed class SoundClip : EngineObject
{
    internal SoundClip() { }
    public float Length => throw new NotImplementedException();
}

/// <summary>Plays one clip. Muted or without speakers it keeps its time all the same.</summary>
public sealed class SoundSource : Component
{
    public SoundClip? Clip { get; set; }
    public bool Loop { get; set; }
    public float Volume { get; set; } = 1;
    public float Pitch { get; set; } = 1;
    public bool IsPlaying => throw new NotImplementedException();
    /// <summary>In seconds.</summary>
    public float Position { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public SoundGroup? Group { get; set; }

    public void Play() => throw new NotImplementedException();
    public void Pause() => throw new NotImplementedException();
    public void Unpause() => throw new NotImplementedException();
    public void Stop() => throw new NotImplementedException();
}

/// <summary>A group of voices with parameters of their own, such as "pitch" and "pitchBend".</summary>
public sealed class SoundGroup : EngineObject
{
    internal SoundGroup() { }
    public bool SetFloat(string parameter, float value) => throw new NotImplementedException();
    public bool GetFloat(string parameter, out float value) => throw new NotImplementedException();
}

public static class Sounds
{
    /// <summary>Above all sources.</summary>
    public static float ListenerVolume { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    internal static void StepFrame() { }
}
