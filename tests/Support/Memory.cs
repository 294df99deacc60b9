namespace Trying;

public static class Memory
{
    /// <summary>
    /// The bytes that something allocates each time. It runs three times and the least counts: the runtime takes some
    /// for itself while it compiles busy code anew.
    /// </summary>
    public static long Taken(Action run)
    {
        var least = long.MaxValue;
        for (var i = 0; i < 3; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            run();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
