namespace Lumora.Story;

/// <summary>A value that changes in steps during a shot of an episode's staging. Changes are added in the order of their times.</summary>
public sealed class Timeline<T>(T first)
{
    public List<(float Time, T Value)> Keys { get; } = [(0, first)];
    /// <summary>The value that comes back after a passing change, and with which the next shot begins.</summary>
    public T Rest { get; private set; } = first;

    /// <summary>Changes the value for good, or only for the given seconds. An earlier passing change is cut short.</summary>
    public void Set(float time, T value, float? seconds = null)
    {
        Keys.RemoveAll(key => key.Time > time - 0.001f);
        Keys.Add((time, value));
        if (seconds is { } passing)
            Keys.Add((time + Math.Max(passing, 0.01f), Rest));
        else
            Rest = value;
    }

    public T At(float time)
    {
        var i = Keys.Count - 1;
        while (i > 0 && Keys[i].Time > time)
            i--;
        return Keys[i].Value;
    }
}
