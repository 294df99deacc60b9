using Lumora.Data;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

public class SettingsPopupTests : HomeTest
{
    private TestDevice _device = new();

    protected override GameOptions Options => base.Options with { Device = _device = new() { Notifications = new TrialNotifications() } };

    [Test]
    public void SwitchesAreSavedAndShownAgain() => AtHome(async () =>
    {
        await Open();
        foreach (var name in (string[])["Music/Toggle", "Vibration/Toggle", "Reminders"])
            await Player.Tap(name);
        await Close();
        Assert.That((SettingsDataManager.Sound, SettingsDataManager.Music, SettingsDataManager.Vibration, SettingsDataManager.Notifications), Is.EqualTo((true, false, false, false)));
        await Open();
        Assert.That(BasePopup.Top!.AllBelow<AnimatedToggle>().Select(static toggle => toggle.Value), Is.EqualTo((bool[])[true, false, false]));
        Assert.That((Player.Find("Mark"), Player.Find("Leave")), Is.EqualTo(((SceneObject?)null, (SceneObject?)null)));
    });

    [Test]
    public void TheSwitchOfTheRemindersTellsWhenNoneCanCome() => AtHome(async () =>
    {
        await Open();
        await Player.See("Mark");
        await Player.Tap("Reminders");
        Assert.That(Player.Find("Mark"), Is.Null);
        await Player.Tap("Reminders");
        await Close();

        ((TrialNotifications)_device.Notifications).HasService = false;
        await Open();
        await Player.Tap("Reminders");
        await Player.See("This computer shows no reminders.");
        Assert.That((Player.Find("Mark"), SettingsDataManager.Notifications), Is.EqualTo(((SceneObject?)null, true)));
    });

    [Test]
    public void OnlyATapBesideTheWindowClosesIt() => AtHome(async () =>
    {
        await Open();
        var window = BasePopup.Top!.AllBelow<Image>().First(static image => image.Name == "Panel").Get<BoxCollider2D>()!.Bounds;
        foreach (var (inwards, isOpen) in new[] { (0.3f, true), (-0.3f, false) })
        {
            var place = CameraManager.GetScreenPosition(LayerHelper.Popup, new(window.Min.X + inwards, window.Min.Y + 2, 0));
            await Player.Tap(new Vector2(place.X, place.Y));
            await Pass(1);
            Assert.That(BasePopup.IsStackEmpty, Is.Not.EqualTo(isOpen));
        }
    });

    [Test]
    public void EachPagePaysOnceAfterTheReturnAndThenTheFirstOneOpens() => AtHome(async () =>
    {
        var pages = SocialsConfig.FacebookConfigs;
        await Open();
        Assert.That((await Visit(taps: 3), await Visit(), await Visit()), Is.EqualTo((pages[0].GemsReward, pages[1].GemsReward, 0)));
        Assert.That(_device.Opened[2..].Select(static address => address.ToString()), Is.EqualTo((string[])[pages[0].Link, pages[1].Link, pages[0].Link]));
        Assert.That(Player.Find("News/Container/Reward"), Is.Null);
        Assert.That(Player.Find("Photos/Container/Reward"), Is.Not.Null);
    });

    [TestCase("closed")]
    [TestCase("no address")]
    [TestCase("shorter list")]
    public void AVisitPaysNothing(string reason) => AtHome(async () =>
    {
        if (reason == "no address")
            SocialsConfig.FacebookConfigs[0].Link = "file:///news";
        if (reason == "shorter list")
            Preferences.SetInt("SettingsFacebookIndex", 7);
        await Open();
        Assert.That(await Visit(meanwhile: reason == "closed" ? Close : null), Is.Zero);
        Assert.That(_device.Opened, Has.Count.EqualTo(reason == "no address" ? 0 : 1));
    });

    [Test]
    public void TheSettingsLeadOutOfAStory() => AtHome(async () =>
    {
        await TrialStory.Hold();
        BasePopup.Open<SettingsPopup>();
        await Pass(1);
        await Player.Tap("Leave");
        await Reach<PhonePage>();
        Assert.That((StoryManager.IsRunning, BasePopup.IsStackEmpty), Is.EqualTo((false, true)));
    });

    [Test]
    public void TheDebugMenuComesOnItsKeyAndItsEntriesWork() => AtHome(async () =>
    {
        var gems = PlayerDataManager.Gems;
        Player.Press(Key.F1);
        await Pass(1);
        foreach (var entry in (string[])["+100 Gems", "Show DebugState: off", "Tutorial steps: off", "Source trouble: None"])
            await Player.Tap(entry);
        Online.Analytics.TutorialStep("Lesson", "First step");
        Assert.That((PlayerDataManager.Gems - gems, DebugVariables.Trouble), Is.EqualTo((100, SourceTrouble.Slow)));
        Assert.That(DebugState.Summary, Does.Contain("Page: MainPage Opened"));
        Assert.That(TutorialStepDebugView.Messages, Is.EqualTo((string[])["First step"]));

        await Player.Tap("Chat with all emotions");
        await Reach<ChatPage>();
        await Player.See("Anger");
        await Pass(2.5);
        Assert.That(TutorialStepDebugView.Messages, Is.Empty);
    });

    [Test]
    public void TheDebugMenuShowsWhatIsReported() => AtHome(async () =>
    {
        Player.Press(Key.F1);
        await Pass(1);
        await Player.Tap("Next");
        await Player.Tap("Last reports: off");
        await Pass(1);
        Online.Analytics.Event("bubble_taken", 9, 0, "Pie_4", 0, 0, """{"stars":3,"gems":0}""", "gems");
        await Pass(0.1);
        Assert.That(ReportsDebugView.Lines.First(), Does.EndWith("  trackEvent  name: bubble_taken  param1: 9  extra1: Pie_4  extra2: {stars:3}  tag: gems"));
    });

    private async Task Open()
    {
        await Player.Tap("Settings");
        await Pass(1);
    }

    private async Task Close()
    {
        await Player.Tap("Close");
        await Pass(1);
    }

    /// <summary>Taps the button of a social page, returns to the game, and returns the gems that this has paid.</summary>
    private async Task<int> Visit(int taps = 1, Func<Task>? meanwhile = null)
    {
        var gems = PlayerDataManager.Gems;
        for (var i = 0; i < taps; i++)
            await Player.Tap("News");
        await (meanwhile?.Invoke() ?? Task.CompletedTask);
        Player.SetFocus(false);
        await Pass(0.1);
        Assert.That(PlayerDataManager.Gems, Is.EqualTo(gems));
        Player.SetFocus(true);
        await Pass(3);
        return PlayerDataManager.Gems - gems;
    }
}
