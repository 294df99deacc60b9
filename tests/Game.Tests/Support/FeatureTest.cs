using Lumora.Data;
using static Lumora.Data.FeaturesUnlockDataManager;

namespace Lumora.Tests;

/// <summary>A base for tests that bring their own list of features.</summary>
public abstract class FeatureTest : GameTest
{
    protected const string AtOnce = """{ "$type": "InitialTriggerData" }""";
    protected const string Level2 = """{ "$type": "PlayerLevelTriggerData", "Operator": "<=", "TargetLevel": 2 }""";
    protected const string Level5 = """{ "$type": "PlayerLevelTriggerData", "Operator": "<=", "TargetLevel": 5 }""";
    protected const string NextLaunch = """{ "$type": "SessionTriggerData" }""";
    protected const string NextDay = """{ "$type": "SessionTriggerData", "TriggerType": "NextDay" }""";

    protected List<string> Heard { get; } = [];

    protected static string Feature(string name, string conditions, string type = "AllTriggers", string content = "") =>
        $$"""["{{name}}", { "UnlockType": "{{type}}", "TriggerDatas": [{{conditions}}], "RequiredContent": ["{{content}}"] }]""";

    /// <summary>Applies a list of features, as a start of the game or an update of the configuration does.</summary>
    protected void Begin(params string[] features)
    {
        FeaturesUnlockConfig.Instance.FromJson($$"""{ "_triggersData": { "_dictionary": [{{string.Join(',', features)}}] } }""");
        Heard.Clear();
        FeatureUnlocked -= Heard.Add;
        FeatureUnlocked += Heard.Add;
        Init();
    }
}
