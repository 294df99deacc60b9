/*
 * Gives each popup in a list its own button on an empty page, then opens and closes them one after
 * another. Build makes the buttons from Popups, and Play taps them by the same names, so a new
 * entry there is both shown and tested. PopupsTester opens the empty page. Popups that need a
 * feature, a handler or another flow go through the Open methods below.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>The popups of rewards, refills and second chances, each behind a button.</summary>
public sealed class PopupsScene : TestScene
{
    /// <summary>
    /// The array is built anew at each read. Configs are read inside the lambdas, so only when a
    /// button is pressed and not when Build lists the entries.
    /// </summary>
    private static (string Name, Action Open)[] Popups =>
    [
        ("Flow", static () => BasePopup.Open<FlowPopup>(new FlowPopup.LevelParams { RequiredLevel = 7 })),
        ("Level", static () => BasePopup.Open<LevelUpPopup>(new LevelUpPopup.LevelUpPopupParam { Level = 2, Reward = GameConfig.LevelsConfig.Levels[1].Reward })),
        ("Box", static () => BasePopup.Open<LootBoxPopup>(new LootBoxPopup.LootBoxPopupParam { Drop = [.. TokensConfig.GetRandomRoomBox()!.Drop], RewardBoxStartPosition = new(5, 9, 0) })),
        ("Energy", static () => BasePopup.Open<MoreEnergyPopup>()),
        ("Boost", static () => TaskRewardBoostDataManager.ShowPopup(new() { MainReward = TrialOrders.Pays(40, Currency.Bucks) }).Forget()),
        ("Rescue", OpenRescue),
        ("Retry", OpenRetry),
        ("Missions", OpenMissions),
        ("Bucks", static () => OpenFeature<FlowPopup>(FeatureNames.FlowPopupInApps, new FlowPopup.Param { FlowType = FlowPopupConfig.FlowType.Bucks, CurrencyLack = 150 })),
        ("Gifts", static () => OpenFeature<DailyRewardPopup>(FeatureNames.DailyReward)),
        ("Jobs", static () => OpenFeature<DailyChallengePopup>(FeatureNames.DailyTasks)),
        ("Cat", static () => BasePopup.Open<SpecialOrderPopup>()),
        ("Found", static () => BasePopup.Open<SpecialOrderReceivedPopup>()),
    ];

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<EmptyPage>() && !BasePage.OpenInProgress, Game.Running);
        await Wait.Seconds(1, Game.Running);
        foreach (var (name, _) in Popups)
        {
            await player.Tap($"Do {name}");
            // The popup must be fully opened before it is closed, or the next tap could meet one
            // that is still on its way.
            await Wait.Until(static () => BasePopup.Top is { ViewState: ViewState.Opened }, Game.Running);
            await Popup.CloseAllAsync();
            await Wait.Seconds(0.5, Game.Running);
        }
    }

    protected override void ShowCameras() { }

    protected override void Build()
    {
        new SceneObject(nameof(PopupsTester)).Add<PopupsTester>();
        // Two columns at x -2.5 and 2.5, with rows 2.2 apart. The whole-number division gives each
        // pair one row: i = 3 stands at (2.5, 2.8).
        foreach (var (i, (name, open)) in Popups.Index())
            AddButton(name, new(i % 2 * 5 - 2.5f, 5 - i / 2 * 2.2f, -5), open);
    }

    private static void OpenFeature<T>(string feature, ViewParam? param = null) where T : BasePopup
    {
        // The feature is unlocked before its popup opens. A null param is passed on as it is.
        TrialFeatures.Unlock(feature);
        BasePopup.Open<T>(param);
    }

    // In the game, the story's restart closes the popups for rescue and retry.
    private static void OpenRescue()
    {
        var param = new SaveHerPopup.SaveHerPopupParam();
        // Attached before the popup opens, and closes it whatever the result.
        param.SaveResult += static _ => BasePopup.CloseLast();
        BasePopup.Open<SaveHerPopup>(param);
    }

    private static void OpenRetry()
    {
        var param = new RetryEpisodePopup.RetryEpisodePopupParam();
        param.Retry += BasePopup.CloseLast;
        BasePopup.Open<RetryEpisodePopup>(param);
    }

    private static void OpenMissions()
    {
        // Only the default flow is switched to the linear one, and Init runs after that change. In
        // another flow the popup opens at once.
        if (ConstantsConfig.IsDefaultFlow)
        {
            ConstantsConfig.Instance.FromJson("""{ "_flowType": "Linear" }""");
            MissionsDataManager.Init();
        }

        BasePopup.Open<MissionsToDoPopup>();
    }
}

public sealed class PopupsTester : ShortStart
{
    protected override void Begin() => TransitionManager.OpenPage<EmptyPage>();
}
