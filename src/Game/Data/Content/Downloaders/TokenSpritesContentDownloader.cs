using Lumora.Merge;

namespace Lumora.Data;

/// <summary>Fetches the pictures of chains that the player is about to meet.</summary>
public sealed class TokenSpritesContentDownloader : ContentDownloader
{
    public override void Init() => TokenSpritesTriggersManager.DownloadTriggered += TryDownload;

    // A configuration update may have dropped the chain since its conditions were read.
    private static void TryDownload(TokenType tokenType)
    {
        foreach (var address in TokenSpritesDownloadTriggersConfig.TriggersData.GetValueOrDefault(tokenType)?.TokenSpriteAddresses ?? [])
            Add(address);
    }
}
