using Lumora.Data;
using Lumora.Events;

namespace Lumora.Scenes;

/// <summary>Runs the event with a board of its own, by its settings and the clock.</summary>
public static class TrialPicnic
{
    public const string Id = "BeachPicnic";

    private sealed class Looks : AdditionalGridEventContent
    {
        public Task Arrival { get; init; } = Task.CompletedTask;

        public override Task<bool> IsAllContentDownloaded() => Task.FromResult(true);

        public override async Task<SceneObject> GetTaskElementContent(Transform parent)
        {
            await Arrival;
            var look = Resources.Load<SceneObject>("Trials/Entries/Picnic")!.Copy();
            look.Name = "TrialLook";
            look.SetupToParent(parent.Object);
            return look;
        }
    }

    /// <summary>Her first one, from midnight on. One that runs ends before.</summary>
    /// <param name="id">One of its own has the shipped settings, and is the only event.</param>
    /// <param name="settings">Replace some of them.</param>
    /// <param name="arrival">The look of its entry in the strip is still on its way until then.</param>
    public static void Start(string id = Id, string settings = "{}", Task? arrival = null)
    {
        AdditionalGridEventDataManager.End();
        AdditionalGridEventDataManager.InstanceResetAndSave();
        var definition = AdditionalGridEventConfig.Configs.Values.First();
        Json.Overwrite(definition, settings);
        Json.Overwrite(definition, $$"""{ "_id": "{{id}}" }""");
        AdditionalGridEventConfig.Configs.Clear();
        AdditionalGridEventConfig.Configs[id] = definition;
        GoOn(id, arrival);
    }

    /// <summary>After a launch during the event.</summary>
    public static void GoOn(string id = Id, Task? arrival = null)
    {
        var looks = new Looks { Arrival = arrival ?? Task.CompletedTask };
        Json.Overwrite(looks, """
            { "_energyDefaultSprite": "Icons/event_energy", "_energySmallSprite": "Tokens/EventEnergy_1", "_energyHipSprite": "Shop/Packs/shell_Pail", "_gridSprite": "Merge/Picnic/cells", "_expIcon": "Icons/event_exp", "_mergeBackgroundReference": "Events/BeachPicnic/sand" }
            """);
        AdditionalGridEventContentConfig.Contents[id] = looks;
        TrialFeatures.Unlock(FeatureNames.ThematicEventField);
        AdditionalGridEventDataManager.Init();
    }

    /// <summary>Brings the experience that it takes.</summary>
    public static void ReachLevel(int level)
    {
        while (AdditionalGridEventDataManager.CurrentLevel < level)
            AdditionalGridEventDataManager.Adjust(AdditionalGridEventDataManager.CurrentConfig!.Rewards.GetCheckpoint(AdditionalGridEventDataManager.CurrentLevel)!.ExpAmount);
    }
}
