using Lumora.Data;
using Lumora.Events;

namespace Lumora.Scenes;

/// <summary>Runs the picnic, the event with a board of its own, by changing its settings and the clock.</summary>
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
            var look = await base.GetTaskElementContent(parent);
            look.Name = "TrialLook";
            return look;
        }
    }

    /// <summary>Starts the player's first picnic, which counts from midnight on. One that is under way ends before.</summary>
    /// <param name="id">The event's id. One that is not shipped gets the shipped settings, and is the only event.</param>
    /// <param name="settings">Settings that replace the shipped ones, as JSON.</param>
    /// <param name="arrival">Until this has ended, the look of the event's entry in the strip is still being downloaded.</param>
    /// <param name="takesAll">Whether the player has seen the invitation, and claims at once what levels and the end of the event pay.</param>
    public static void Start(string id = Id, string settings = "{}", Task? arrival = null, bool takesAll = true)
    {
        AdditionalGridEventDataManager.End();
        AdditionalGridEventDataManager.InstanceResetAndSave();
        BegunRunsDataManager.InstanceResetAndSave();
        var definition = AdditionalGridEventConfig.Configs.Values.First();
        Json.Overwrite(definition, settings);
        Json.Overwrite(definition, $$"""{ "_id": "{{id}}" }""");
        AdditionalGridEventConfig.Configs.Clear();
        AdditionalGridEventConfig.Configs[id] = definition;
        GoOn(id, arrival);
        if (!takesAll)
            return;
        AdditionalGridEventDataManager.OnStartScreenSeen();
        TakeAll().Forget();
    }

    /// <summary>Prepares the picnic's content and goes on with it, after a launch in the middle of it.</summary>
    public static void GoOn(string id = Id, Task? arrival = null)
    {
        var looks = new Looks { Arrival = arrival ?? Task.CompletedTask };
        Json.Overwrite(looks, """
            {
              "_energyDefaultSprite": "Icons/event_energy", "_energySmallSprite": "Tokens/EventEnergy_1", "_energyHipSprite": "Shop/Packs/shell_Pail",
              "_gridSprite": "Merge/Picnic/cells", "_expIcon": "Icons/event_exp", "_mergeBackgroundReference": "Events/BeachPicnic/sand",
              "_badgeReference": "Events/BeachPicnic/Badge", "_taskElementReference": "Events/BeachPicnic/Strip",
              "_startPopupReference": "Events/BeachPicnic/Start", "_infoPopupReference": "Events/BeachPicnic/Info",
              "_finishPopupReference": "Events/BeachPicnic/Finish", "_rewardsPopupReference": "Events/BeachPicnic/Rewards", "_levelUpPopupReference": "Events/BeachPicnic/LevelUp"
            }
            """);
        AdditionalGridEventContentConfig.Contents[id] = looks;
        TrialFeatures.Unlock(FeatureNames.ThematicEventField);
        AdditionalGridEventDataManager.Init();
    }

    /// <summary>Gives the experience that it takes to reach the picnic's level.</summary>
    public static void ReachLevel(int level)
    {
        while (AdditionalGridEventDataManager.CurrentLevel < level)
            AdditionalGridEventDataManager.Adjust(AdditionalGridEventDataManager.CurrentConfig!.Rewards.GetCheckpoint(AdditionalGridEventDataManager.CurrentLevel)!.ExpAmount);
    }

    private static async Task TakeAll()
    {
        while (true)
        {
            var button = BasePopup.Top switch
            {
                AdditionalGridEventLevelUpPopup { ViewState: ViewState.Opened } level => level.ClaimButton,
                AdditionalGridEventFinishedPopup { ViewState: ViewState.Opened } end => end.OkButton,
                _ => null,
            };
            button?.OnClick();
            await Wait.Seconds(0.1, Game.Running);
        }
    }
}
