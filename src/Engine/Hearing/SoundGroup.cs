namespace Engine;

/// <summary>
/// A group of sources with parameters of its own: "volume", "pitch" (speed and tone together) and "pitchBend" (tone alone). With a bend of 1 / pitch,
/// everything runs faster or slower at its own tone.
/// </summary>
public sealed class SoundGroup : EngineObject
{
    private const float Slowest = 0.5f, Fastest = 15;

    internal readonly List<SoundSource> Members = [];

    internal volatile float Volume = 1, Speed = 1, Bend = 1;

    /// <summary>Reads a group from its file, which names the parameters that differ from the usual.</summary>
    internal static SoundGroup Read(AssetFile file)
    {
        var group = new SoundGroup();
        foreach (var (parameter, value) in file.Json)
            if (!group.SetFloat(parameter, (float)value!))
                throw new ContentException(file.Name, 0, $"a group of sounds has no {parameter}");
        return group;
    }

    /// <summary>Sets a parameter. Returns false when there is none of this name.</summary>
    public bool SetFloat(string parameter, float value)
    {
        switch (parameter)
        {
            case "volume":
                Volume = Math.Clamp(value, 0, 1);
                return true;
            case "pitch":
                foreach (var source in Members)
                    source.KeepPlace();
                Speed = Math.Clamp(value, Slowest, Fastest);
                return true;
            case "pitchBend":
                Bend = Math.Clamp(value, 1 / Fastest, 1 / Slowest);
                return true;
            default:
                return false;
        }
    }

    public bool GetFloat(string parameter, out float value)
    {
        (var known, value) = parameter switch
        {
            "volume" => (true, Volume),
            "pitch" => (true, Speed),
            "pitchBend" => (true, Bend),
            _ => (false, 0),
        };
        return known;
    }
}
