using System.Runtime.InteropServices;

namespace Lumora.Playthrough;

/// <summary>Makes every disk look full to this process alone: the system refuses to let its files grow.</summary>
internal static class FileSizes
{
    private const int FileSize = 1, TooLarge = 25, Ignore = 1;

    [StructLayout(LayoutKind.Sequential)]
    private struct Limits
    {
        public ulong Now, Highest;
    }

    public static bool CanBeLimited => !OperatingSystem.IsWindows();

    /// <param name="bytes">The largest size of a file, or null for no limit.</param>
    public static void Limit(ulong? bytes)
    {
        // The signal would end the process. Ignored, the write fails instead.
        Signal(TooLarge, Ignore);
        var limits = new Limits();
        if (Get(FileSize, ref limits) == 0)
            limits.Now = bytes ?? limits.Highest;
        if (Set(FileSize, ref limits) != 0)
            throw new Finding("The system does not limit the size of files");
    }

    [DllImport("libc", EntryPoint = "signal")]
    private static extern nint Signal(int signal, nint action);

    [DllImport("libc", EntryPoint = "getrlimit")]
    private static extern int Get(int resource, ref Limits limits);

    [DllImport("libc", EntryPoint = "setrlimit")]
    private static extern int Set(int resource, ref Limits limits);
}
