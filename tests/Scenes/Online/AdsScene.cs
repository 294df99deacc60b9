/*
 * A panel for trying ads under changing conditions. Build switches the trial ads on, listens to
 * the results of interstitials and videos, and lays out buttons and on/off switches in one grid of
 * two columns. The title in _result is the shared output: the events of AdsManager, ShowState and
 * the report button write to it, and Play reads the outcome of an ad from there. Switches change
 * the game's conditions directly and apply their first state as they are built.
 */
using Lumora.Localization;
using Lumora.Online;
using Lumora.Shop;
using Lumora.Story;
using Velmoran.Services;

namespace Lumora.Scenes;

/// <summary>Each kind of ad, a few placements, the support page and a report, with switches for the conditions of ads.</summary>
public sealed class AdsScene : TestScene
{
    private Text _result = null!;
    /// <summary>
    /// The number of buttons placed so far, switches included; it gives the next one its cell.
    /// </summary>
    private int _buttons;

    protected override void Build()
    {
        TrialAds.SwitchOn();
        AdsManager.Init();
        // The handlers read _result when an event arrives, not now, so they can be attached before
        // the title exists.
        AdsManager.InterShowed += state => _result.Value = $"Interstitial: {state}";
        AdsManager.RewardShowed += state => _result.Value = $"Video: {state}";
        _result = Place("Toolkit/Title", "Result", new(0, 9, 0));
        _result.Value = "Ads";

        Add("Energy video", _ => AdsManager.ShowReward(RewardAdsPlacement.energy_refill).Forget());
        Add("Video with toast", button => AdsManager.ShowRewardWithMessage(RewardAdsPlacement.merge_unlock_slots, button).Forget());
        Add("Page break", _ => AdsManager.ShowInterstitial(InterstitialAdsPlacement.page_open).Forget());
        Add("Curtain", _ => Blink().Forget());
        Add("Banner", _ => ShowState("Banner", Advertisements.Banner.Show()).Forget());
        Add("Unskippable", _ => ShowState("Unskippable", Advertisements.NonSkippableVideo.Show()).Forget());
        Add("Support page", _ => Pellkit.OpenSupportPage(""));
        Add("Report", _ =>
        {
            Analytics.TrackMergeLevelStarted();
            _result.Value = $"Sent to {ReportFile.Name}";
        });

        AddSwitch("Ads", true, on => PellkitBridge.AdsAvailable = on);
        AddSwitch("Unlocked", true, TrialAds.SetInterstitialsUnlocked);
        // Build runs this at once with false, when there may be no story to unload; hence the
        // check for null.
        AddSwitch("Story", false, on =>
        {
            if (on)
                TrialStory.Hold().Forget();
            else
                StoryManager.CurrentStory?.UnloadStory(byUser: true);
        });
        AddSwitch("No-ads", false, on => ShopDataManager.Instance.Data.IsNoAdsPurchased = on);
    }

    public override async Task Play(Player player)
    {
        await player.Tap("Energy video");
        await TrialAds.Watch(player);
        await player.See("Video: Complete");
        await player.Tap("Page break");
        await player.Tap("Continue");
        await player.See("Interstitial: Complete");
        await player.Tap("Support page");
        await TrialAds.Leave(player);
        // The label shows the present state, so this tap turns ads off, and the video after it
        // must be NotAvailable.
        await player.Tap("Ads: on");
        await player.Tap("Video with toast");
        await player.See("Video: NotAvailable");
        await player.See(Texts.Common.VideoNotAvailable);
    }

    private static async Task Blink()
    {
        await Fade.ShowRegular(0.3f);
        await Fade.Hide(0.3f);
    }

    /// <summary>
    /// Copies a template into the scene under the given name and returns the first Text found in
    /// it, through which callers set the words.
    /// </summary>
    private static Text Place(string template, string name, Vector3 position)
    {
        var thing = Resources.Load<SceneObject>(template)!.Copy(position: position);
        thing.Name = name;
        thing.SetLayer(LayerHelper.Page, withChildren: true);
        return thing.GetBelow<Text>()!;
    }

    /// <summary>
    /// The ad has been started by the time its task is passed in. The title keeps its old words
    /// until the task ends, then shows the kind and the result.
    /// </summary>
    private async Task ShowState<T>(string kind, Task<T> show) => _result.Value = $"{kind}: {await show}";

    private Text Add(string name, Action<Transform> click, string template = "Toolkit/Button")
    {
        // The ninth button, the switch "Ads", has index 8: x = 0 * 6.4 - 3.2 = -3.2 and y = 5.5 -
        // 4 * 2.7 = -5.3.
        var label = Place(template, name, new(_buttons % 2 * 6.4f - 3.2f, 5.5f - _buttons / 2 * 2.7f, 0));
        _buttons++;
        label.Value = name;
        // The click hands over the root of the button, not the label, as the place for a message
        // such as the toast.
        OnClick(name, () => click(label.Object.Root.Transform));
        return label;
    }

    private void AddSwitch(string name, bool isOn, Action<bool> set)
    {
        // Declared before it is assigned, because Set uses the label and the click passed to Add
        // uses Set.
        Text label = null!;
        label = Add(name, _ => Set(!isOn), "Toolkit/ButtonTeal");
        // Applies the first state to the game as well as to the label, so the two agree before any
        // tap. After that isOn itself keeps the state.
        Set(isOn);

        void Set(bool on)
        {
            set(isOn = on);
            label.Value = $"{name}: {(on ? "on" : "off")}";
        }
    }
}
