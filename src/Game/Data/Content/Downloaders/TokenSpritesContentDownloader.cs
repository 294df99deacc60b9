using Lumora.Merge;

namespace Lumora.Data;

/// <summary>Downloads the pictures of chains that the player is about to meet.</summary>
public sealed class TokenSpritesContentDownloader : ContentDownloader
{
    public override void Init() => TokenSpritesTriggersManager.DownloadTriggered += TryDownload;

    // A remote configuration may have removed the chain since its conditions were read.
    private static void TryDownload(TokenType tokenType)
    {
        foreach (var address in TokenSpritesDownloadTriggersConfig.TriggersData.GetValueOrDefault(tokenType)?.TokenSpriteAddresses ?? [])
            Add(address);
    }
}
