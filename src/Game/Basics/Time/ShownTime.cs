namespace Lumora;

/// <summary>Tells a countdown whether its text has changed since the last call, so that no text is created without need.</summary>
public struct ShownTime
{
    private long? _seconds;

    public bool Changes(TimeSpan left)
    {
        // From an hour on the text shows no seconds.
        var seconds = left.TotalHours >= 1 ? (long)left.TotalMinutes * 60 : (long)left.TotalSeconds;
        if (seconds == _seconds)
            return false;
        _seconds = seconds;
        return true;
    }
}
