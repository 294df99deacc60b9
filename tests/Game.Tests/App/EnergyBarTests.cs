/*
 * Checks the energy bar against the energy controller of the main board: the amount, the countdown
 * to the next unit, and the tap that asks for more. ShowFull starts most tests from a full store,
 * where no countdown runs. Spending one unit then starts it, and the texts are read through the
 * player's view of the scene.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Tests;

public class EnergyBarTests : ShellTest
{
    private static EnergyBar Bar => MainTopBar.EnergyBar;
    private static EnergyController Energy => GameService.MainGameContainer.MergeDataManager.EnergyController;

    /// <summary>
    /// Under a minute a rest of more than a tenth rounds up, so 4.05 reads 4 and 4.15 reads 5,
    /// while 119.9 drops its fraction. Hours are left out: 3900 seconds are 65 minutes and read
    /// 05:00. Negative time reads as zero.
    /// </summary>
    [TestCase(4.05, "00:04")]
    [TestCase(4.15, "00:05")]
    [TestCase(59.5, "01:00")]
    [TestCase(60, "01:00")]
    [TestCase(119.9, "01:59")]
    [TestCase(3900, "05:00")]
    [TestCase(-3, "00:00")]
    public void TheCountdownReads(double seconds, string text) => Assert.That(EnergyBar.CountdownText(TimeSpan.FromSeconds(seconds), new char[5]).ToString(), Is.EqualTo(text));

    [Test]
    public void TheAmountJumpsAndTheCountdownRunsUntilItIsFull()
    {
        ShowFull();
        Assert.That((Shown("Amount"), Shown("Time"), Player.Find("EnergyBar/Body/Plus") is null), Is.EqualTo(("100", (string?)null, false)));

        Energy.SpendEnergy();
        Rest(0.2);
        Assert.That((Shown("Amount"), Shown("Time")), Is.EqualTo(("99", "02:00")));
        Assert.That(Player.Find("EnergyBar/Body/Amount")!.Transform.LocalScale.X, Is.GreaterThan(1.1));
        // A unit takes 120 seconds. After 36.2 of them 01:24 is left, and after 121.2 the unit is
        // back and the countdown gone.
        Rest(36);
        Assert.That(Shown("Time"), Is.EqualTo("01:24"));
        Rest(85);
        Assert.That((Shown("Amount"), Shown("Time")), Is.EqualTo(("100", (string?)null)));

        PlayerDataManager.Receive(50, Currency.Energy, GamePlacement.Setup, CurrencyBarUpdateType.Apply);
        // Energy received may exceed the maximum of 100, and it is shown at once without a count.
        Assert.That((Shown("Amount"), Bar.IsAnimationPlaying), Is.EqualTo(("150", false)));
    }

    [Test]
    public void ShowingItAgainDoesNotConnectItTwice()
    {
        ShowFull();
        // Hiding and showing again is where a second handler could be added.
        Run.Play(() => Bar.DoHide());
        Run.Play(() => Bar.DoShow());

        // Destroying the bar removes one handler. If there were a second one, the text would still change.
        var time = Bar.AllBelow<Text>(inactive: true).First(t => t.Name == "Time");
        Energy.SpendEnergy();
        Rest(1.5);
        var last = time.Value;
        MainTopBar.Instance!.Object.Destroy();
        Rest(3);
        Assert.That((last, time.Value), Is.EqualTo(("01:59", "01:59")));
    }

    [Test]
    public void ATapAsksForMoreOnceThePlusHasComeWithItsLesson()
    {
        TutorialDataManager.RemoveTutorialStep(TutorialId.Gems);
        ShowFull();
        var taps = 0;
        Bar.Clicked += () => taps++;
        // Another lesson must not bring the plus, and a tap without the plus goes unheard.
        TutorialDataManager.CompleteTutorialStep(TutorialId.Decor);
        Run.Play(() => Player.Tap("EnergyBar"));
        Assert.That((taps, Player.Find("EnergyBar/Body/Plus")), Is.EqualTo((0, (SceneObject?)null)));

        TutorialDataManager.CompleteTutorialStep(TutorialId.Gems);
        // The plus appears as soon as the lesson is completed, with no new showing of the bar.
        Assert.That(Player.Find("EnergyBar/Body/Plus"), Is.Not.Null);
        Run.Play(() => Player.Tap("EnergyBar"));
        Assert.That(taps, Is.EqualTo(1));
    }

    [Test]
    public void WithoutAnEventItsBarFollowsTheCurrentBoard()
    {
        StartupManager.InitOnLoad();
        Run.Play(() => MainTopBar.EventEnergyBar.DoShow());
        Energy.SpendEnergy();
        // One unit spent on the main board shows in the event's bar too.
        Assert.That(MainTopBar.EventEnergyBar.Value, Is.EqualTo(199));
    }

    private void ShowFull()
    {
        StartupManager.InitOnLoad();
        // Filled before the bar is shown, so it appears without a countdown.
        Energy.Set(Energy.MaxEnergy);
        Run.Play(() => MainTopBar.Instance!.DoShow(LayerHelper.Page, false, false, false, Currency.Energy));
        Rest(1);
    }

    /// <summary>
    /// Null means that the player can't see the text, as with Time when the energy is full.
    /// </summary>
    private string? Shown(string text) => Player.Find(text == "Time" ? "EnergyBar/Body/Timer/Time" : $"EnergyBar/Body/{text}")?.Get<Text>()!.Value;
}
