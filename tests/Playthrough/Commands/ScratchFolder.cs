namespace Lumora.Playthrough;

/// <summary>A data folder for one run, deleted when it is disposed.</summary>
public sealed class ScratchFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("playthrough").FullName;

    /// <summary>Whether the folder stays, so that a finding can be looked into.</summary>
    public bool IsKept { get; set; }

    public void Dispose()
    {
        if (!IsKept)
            Directory.Delete(Path, recursive: true);
    }
}
