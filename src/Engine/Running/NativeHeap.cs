using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Makes the C library of Linux give back the memory that a burst of pictures or sounds has taken.</summary>
internal static class NativeHeap
{
    private const long WorthTrimming = 8 << 20;

    private static readonly bool CanBeTold = OperatingSystem.IsLinux() && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out _);
    private static readonly Errand Trimming = new(static () => Trim(0));
    private static long _freedBytes;

    /// <summary>
    /// Fixes limits of the allocator. By itself it raises the first two to the largest block that it has seen, and every thread then keeps twice
    /// that. The third limits the heaps that the threads share: there would be eight for each processor, each with gaps.
    /// </summary>
    public static void FixLimits()
    {
        const int KeptAtTheTop = -1, OwnMappingFrom = -3, MostHeaps = -8;
        if (!CanBeTold)
            return;
        _ = SetOption(KeptAtTheTop, 1 << 20);
        _ = SetOption(OwnMappingFrom, 1 << 20);
        _ = SetOption(MostHeaps, Environment.ProcessorCount);
    }

    /// <summary>Notes how many bytes of native memory were freed. Any thread may call it.</summary>
    public static void NoteFreed(long bytes) => Interlocked.Add(ref _freedBytes, bytes);

    public static void Trim()
    {
        if (!CanBeTold || Interlocked.Read(ref _freedBytes) < WorthTrimming)
            return;
        Interlocked.Exchange(ref _freedBytes, 0);
        Trimming.Run();
    }

    [DllImport("libc", EntryPoint = "mallopt")]
    private static extern int SetOption(int option, int value);

    [DllImport("libc", EntryPoint = "malloc_trim")]
    private static extern int Trim(nuint keep);
}
