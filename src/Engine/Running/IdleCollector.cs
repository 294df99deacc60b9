namespace Engine;

/// <summary>
/// Collects garbage between two frames. Left to itself the runtime does so in the middle of whatever needs memory next, and
/// the answer to a touch comes late.
/// </summary>
public static class IdleCollector
{
    /// <summary>
    /// The runtime collects after 4 to 6 MB by itself. A collection takes as long as what is still alive of the new: after a page has
    /// been loaded that is nearly all, so a moving picture cannot wait for that much.
    /// </summary>
    private const long EnoughAtRest = 1 << 20, EnoughInMotion = 3 << 19;

    /// <summary>Longer than any collection of the whole heap.</summary>
    private const double SoundAhead = 0.4;

    private static long _allocated;
    private static int _collections;

    /// <summary>
    /// The whole heap, which is closed up and gives the system back what it no longer needs. That takes as long as some frames: it is for a
    /// closed curtain, after much has gone.
    /// </summary>
    public static void CollectAll()
    {
        // The speakers' thread stands still too.
        Game.Current.Part<Mixer>().PlayAhead(SoundAhead);
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
    }

    /// <summary>For the time after a frame has been shown, if most of it is left.</summary>
    /// <param name="isAtRest">The frame changed nothing on screen.</param>
    internal static void Run(bool isAtRest)
    {
        var allocated = GC.GetTotalAllocatedBytes();
        if (_collections == GC.CollectionCount(0))
        {
            if (allocated - _allocated < (isAtRest ? EnoughAtRest : EnoughInMotion))
                return;
            // A blocking one may grow into a collection of the whole heap, which takes as long as five frames.
            GC.Collect(0, GCCollectionMode.Forced, blocking: false);
        }
        (_allocated, _collections) = (allocated, GC.CollectionCount(0));
    }
}
