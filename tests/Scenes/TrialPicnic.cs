using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;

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
            var look = await base.GetTaskElementContent(parent);
            look.Name = "TrialLook";
            return look;
        }
    }

    /// <summary>Her first one, from midnight on. One that runs ends before.</summary>
    /// <param name="id">One of its own has the shipped settings, and is the only event.</param>
    /// <param name="settings">Replace some of them.</param>
    /// <param name="arrival">The look of its entry in the strip is still on its way until then.</param>
    /// <param name="takesAll">She has seen the invitation, and claims at once whatever levels and the end hold out.</param>
    public static void Start(string id = Id, string settings = "{}", Task? arrival = null, bool takesAll = true)
    {
        // The next one begins when she has left the board of the last.
        if (!GameService.CurrentGameContainer.IsMain)
            GameService.SetCurrentGameContainer(GameService.MainContainerId);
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

    /// <summary>After a launch during the event.</summary>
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

    /// <summary>Brings the experience that it takes.</summary>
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
