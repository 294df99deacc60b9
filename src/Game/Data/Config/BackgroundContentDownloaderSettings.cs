namespace Lumora.Data;

/// <summary>The number of episodes and rooms that are downloaded before the player reaches them.</summary>
public sealed class BackgroundContentDownloaderSettings
{
    [field: Stored] public int EpisodesBufferLength { get; set; } = 1;
    [field: Stored] public int RoomsBufferLength { get; set; } = 1;
    [field: Stored] public int RoomsLowResBufferLength { get; set; } = 1;
}
