namespace Trying;

public static class Memory
{
    /// <summary>The bytes that an action allocates each time. It runs three times and the least counts, because the runtime allocates some itself
    /// while it recompiles busy code.</summary>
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
