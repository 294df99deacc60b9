namespace Engine;

/// <summary>
/// Calls back after a time that can be set again and again. Unlike a task it leaves no garbage. It rings at the point of a frame where <see
/// cref="Wait.Seconds"/> would go on.
/// </summary>
public sealed class Alarm(Action ring) : IDue
{
    private long _turn = -1;

    /// <summary>Sets the time until the alarm rings, in scaled seconds, in place of the time set before. It never rings in the same frame.</summary>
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
