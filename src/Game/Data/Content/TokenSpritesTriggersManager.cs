using Lumora.Merge;
using static Lumora.Data.TokenSpritesDownloadTriggersConfig;

namespace Lumora.Data;

/// <summary>Announces when the pictures of a remote chain should be downloaded.</summary>
public static class TokenSpritesTriggersManager
{
    private static readonly DownloadTriggers Triggers = new();
    private static readonly HashSet<TokenType> TriggeredTokens = [];

    /// <summary>Raised when the pictures of a chain should be downloaded, once in each run.</summary>
    public static event Action<TokenType>? DownloadTriggered;

    public static void Init()
    {
        Triggers.Clear();
        foreach (var (type, chain) in TriggersData)
            Triggers.Watch($"Pictures of \"{type}\"", chain.UnlockType, chain.TriggersData, () => OnAllTriggersCompleted(type, chain));
    }

    private static void OnAllTriggersCompleted(TokenType type, TokenSpritesDownloadTriggersConfig.TokenTriggerData chain)
    {
        if (chain.LoadType == LoadType.Remote && TriggeredTokens.Add(type))
            DownloadTriggered.Raise(type);
    }
}
