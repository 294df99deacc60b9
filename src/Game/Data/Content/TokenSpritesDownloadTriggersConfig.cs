using Lumora.Merge;

namespace Lumora.Data;

/// <summary>Says for which chains pictures are downloaded, from where and when.</summary>
public sealed class TokenSpritesDownloadTriggersConfig : JsonSingletonConfigAsset<TokenSpritesDownloadTriggersConfig>
{
    [Stored] private SerializedDictionary<TokenType, TokenTriggerData> _triggersData = [];

    public enum LoadType { BuiltIn = 0, Remote = 1 }

    public static SerializedDictionary<TokenType, TokenTriggerData> TriggersData => Instance._triggersData;

    public sealed class TokenTriggerData
    {
        public LoadType LoadType;
        public FeatureUnlockType UnlockType = FeatureUnlockType.AllTriggers;
        /// <summary>The conditions under which the download begins.</summary>
        public List<BaseTriggerData> TriggersData = [];
        public List<string> TokenSpriteAddresses = [];
    }
}
