namespace Lumora.Data;

public enum SystemType { iOS = 0, Android = 1, Amazon = 2 }

/// <summary>The moments at which the game may ask for a rating, and where the rating is given.</summary>
public sealed class RateUsConfig : JsonSingletonConfigAsset<RateUsConfig>
{
    [Stored] private SerializedDictionary<string, RateUsTriggerData> _triggersData = [];
    [Stored] private SerializedDictionary<SystemType, string> _links = [];

    public static SerializedDictionary<string, RateUsTriggerData> TriggersData => Instance._triggersData;
    /// <summary>The game's page in each store.</summary>
    public static SerializedDictionary<SystemType, string> Links => Instance._links;

    /// <summary>One that waits for a later session never brings a prompt: it is found met at a start, and used up there.</summary>
    public sealed class RateUsTriggerData
    {
        public FeatureUnlockType UnlockType = FeatureUnlockType.AllTriggers;
        public List<BaseTriggerData> TriggersData = [];
    }
}
