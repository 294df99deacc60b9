namespace Engine;

/// <summary>
/// A wait that is set again and again, for what ticks while all else rests: unlike a task it leaves no garbage. It rings
/// where <see cref="Wait.Seconds"/> would go on.
/// </summary>
public sealed class Alarm(Action ring) : IDue
{
    private long _turn = -1;

    /// <summary>Scaled seconds; never due in this frame. Replaces the time set before.</summary>
    public void Set(double seconds) => _turn = Game.Current.Waits.Enqueue(this, seconds, scaled: true);

    public void Cancel() => _turn = -1;

    bool IDue.IsOver(long turn) => turn != _turn;

    void IDue.Finish()
    {
        Cancel();
        try
        {
            ring();
        }
        catch (Exception e)
        {
            Log.Exception(e, ring);
        }
    }
}
