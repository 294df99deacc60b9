namespace Lumora.Data;

/// <summary>How many episodes and rooms are fetched ahead of the player.</summary>
public sealed class BackgroundContentDownloaderSettings
{
    [field: Stored] public int EpisodesBufferLength { get; set; } = 1;
    [field: Stored] public int RoomsBufferLength { get; set; } = 1;
    [field: Stored] public int RoomsLowResBufferLength { get; set; } = 1;
}
