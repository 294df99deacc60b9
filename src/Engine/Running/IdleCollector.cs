namespace Engine;

/// <summary>
/// Collects garbage between two frames. Left to itself, the runtime does so in the middle of a frame, and the answer to a touch comes late.
/// </summary>
public static class IdleCollector
{
    /// <summary>The new memory, in bytes, after which garbage is collected while the screen rests. The runtime itself waits for 4 to 6 MB.</summary>
    private const long EnoughAtRest = 1 << 20;
    /// <summary>
    /// The new memory, in bytes, after which garbage is collected while the screen moves. A collection takes the longer the more of the new memory is
    /// still in use, and after a page has been loaded that is nearly all, so waiting for more would make the picture stutter.
    /// </summary>
    private const long EnoughInMotion = 3 << 19;

    /// <summary>The sound that is mixed ahead, in seconds. It lasts longer than any collection of the whole heap.</summary>
    private const double SoundAhead = 0.4;

    private static long _allocated;
    private static int _collections;

    /// <summary>
    /// Collects and compacts the whole heap, and gives unused memory back to the system. That takes as long as some frames, so call it while the
    /// screen is covered, after much has been destroyed.
    /// </summary>
    public static void CollectAll()
    {
        // The thread of the speakers stands still during the collection, too.
        Game.Current.Part<Mixer>().PlayAhead(SoundAhead);
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
    }

    /// <summary>Collects new garbage if there is enough of it. Called after a frame has been shown, if most of its time is left.</summary>
    /// <param name="isAtRest">Whether the frame changed nothing on the screen.</param>
    internal static void Run(bool isAtRest)
    {
        var allocated = GC.GetTotalAllocatedBytes();
        if (_collections == GC.CollectionCount(0))
        {
            if (allocated - _allocated < (isAtRest ? EnoughAtRest : EnoughInMotion))
                return;
            // A blocking collection may grow into one of the whole heap, which takes as long as five frames.
            GC.Collect(0, GCCollectionMode.Forced, blocking: false);
        }
        (_allocated, _collections) = (allocated, GC.CollectionCount(0));
    }
}
