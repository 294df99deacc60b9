namespace Lumora.Playthrough;

/// <summary>A data folder for one run.</summary>
public sealed class ScratchFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("playthrough").FullName;

    /// <summary>Leaves it for whoever looks into a finding.</summary>
    public bool IsKept { get; set; }

    public void Dispose()
    {
        if (!IsKept)
            Directory.Delete(Path, recursive: true);
    }
}
