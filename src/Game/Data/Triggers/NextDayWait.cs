namespace Lumora.Data;

/// <summary>Waits that end at the player's next midnight. Their start is saved in Unix seconds.</summary>
public static class NextDayWait
{
    public static long Now => (long)(Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds;

    /// <param name="startTime">Moved to now when the clock was set back behind it: nobody shall wait for it to catch up.</param>
    public static bool IsOver(ref long startTime)
    {
        startTime = Math.Min(startTime, Now);
        return LocalTime.FromUnixSeconds(startTime) <= Clock.Now.Date;
    }
}
