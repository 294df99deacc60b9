namespace Lumora.Data;

public enum SystemType { iOS = 0, Android = 1, Amazon = 2 }

/// <summary>Says when the game may ask for a rating, and where the player gives it.</summary>
public sealed class RateUsConfig : JsonSingletonConfigAsset<RateUsConfig>
{
    [Stored] private SerializedDictionary<string, RateUsTriggerData> _triggersData = [];
    [Stored] private SerializedDictionary<SystemType, string> _links = [];

    public static SerializedDictionary<string, RateUsTriggerData> TriggersData => Instance._triggersData;
    /// <summary>The address of the game's page in each store.</summary>
    public static SerializedDictionary<SystemType, string> Links => Instance._links;

    /// <summary>The conditions of one prompt. If they include a later session, the prompt never shows: they are then met at a start, which is no good
    /// moment for it.</summary>
    public sealed class RateUsTriggerData
    {
        public FeatureUnlockType UnlockType = FeatureUnlockType.AllTriggers;
        public List<BaseTriggerData> TriggersData = [];
    }
}
