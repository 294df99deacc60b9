namespace Lumora.Data;

/// <summary>Measures waits that end at the player's next midnight. Their start is saved in Unix seconds.</summary>
public static class NextDayWait
{
    public static long Now => (long)(Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds;

    /// <param name="startTime">The start of the wait. If it lies in the future, because the clock was set back, it is changed to now.</param>
    public static bool IsOver(ref long startTime)
    {
        startTime = Math.Min(startTime, Now);
        return LocalTime.FromUnixSeconds(startTime) <= Clock.Now.Date;
    }
}
