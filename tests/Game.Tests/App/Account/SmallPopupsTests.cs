/*
 * Drives the small popups and message boxes through taps and keys as a player would: changing the
 * name, privacy, rating, the last chance for an offer and the energy clock. Choose reaches the
 * first two through the settings popup, while the other tests open theirs directly. A test device
 * stands in the game options and records the pages that were opened, so that tests can check for
 * them.
 */
using Lumora.Data;
using Lumora.Meta;
using Lumora.Online;
using Lumora.Shop;

namespace Lumora.Tests;

public class SmallPopupsTests : PopupTest
{
    /// <summary>
    /// The tests share this device, so Forget has to empty its list after each of them.
    /// </summary>
    private readonly TestDevice _device = new();

    protected override GameOptions Options => base.Options with { Device = _device };

    [TearDown]
    public void Forget() => _device.Opened.Clear();

    [Test]
    public void ANameNeedsTwoLettersIsPlainTextAndSurvivesWithoutAServer()
    {
        Run.Play(async () =>
        {
            await Choose("ChangeName");
            var box = BaseMessageBox.Get<ChangeNameMessageBox>()!;
            Assert.That(box.InputField.Value, Does.Match(@"^Guest\d{4}$"));
            // The trailing space does not count as a letter, so the name is refused, the box stays
            // open and nothing is stored.
            box.InputField.Value = "N ";
            await Tap(box.OkButton);
            await Player.See("Two letters at least, please");
            Assert.That((PlayerDataManager.Name, BaseMessageBox.Top), Is.EqualTo(((string?)null, box)));

            box.InputField.Value = "";
            // The line break confirms the box like a tap on Ok; the wait below relies on that.
            await Player.Type("<b>No\n");
            // A name with a tag must be shown as typed and not be read as formatting.
            Assert.That(box.InputField.Text.RichText, Is.False);
            await Wait.Until(static () => BaseMessageBox.Top == null, Game.Running);
        });
        Restart();
        Run.Play(async () =>
        {
            await Choose("ChangeName");
            var box = BaseMessageBox.Get<ChangeNameMessageBox>()!;
            Assert.That(box.InputField.Text.Value, Is.EqualTo("<b>No"));
            // Typing replaces the name that the box opened with, rather than adding to it.
            await Player.Type("Mia");
            Assert.That(box.InputField.Value, Is.EqualTo("Mia"));
        });
    }

    [Test]
    public void TheProposedNameIsCutAfterItsNumberWasAdded() => Run.Play(async () =>
    {
        await Choose("ChangeName");
        var box = BaseMessageBox.Get<ChangeNameMessageBox>()!;
        // Seven characters leave room for "Guest" and two digits. The box is closed and opened
        // again so that a name is proposed under the new limit.
        box.InputField.With("_maxCharacters", 7);
        box.Close();
        await Rest();
        BaseMessageBox.Open<ChangeNameMessageBox>();
        await Rest();
        Assert.That(BaseMessageBox.Get<ChangeNameMessageBox>()!.InputField.Value, Does.Match(@"^Guest\d\d$"));
    });

    [Test]
    public void PrivacyShowsTheShippedTextUntilAPageIsNamedAndTakesTheConsentBack() => Run.Play(async () =>
    {
        await Choose("Privacy");
        var popup = await Facing<PrivacyPolicyPopup>();
        await Player.Tap("Read");
        await Player.See("What goes to a server?");
        // Escape closes the text only; the privacy popup below it is still needed for the next
        // tap.
        Player.Press(Key.Escape);
        await Rest();
        // Once an address is configured, the same button opens it on the device instead of showing
        // the text in the game.
        ConstantsConfig.Instance.FromJson("""{ "_privacyPolicyUrl": "https://example.org/privacy" }""");
        await Player.Tap("Read");
        Assert.That(_device.Opened, Is.EqualTo(new Uri[] { new("https://example.org/privacy") }));

        await Player.Tap("Revoke");
        await Rest();
        // Taking the consent back removes the button but leaves the popup open.
        Assert.That((PKManager.Instance.IsGdprApplicable(), Player.Find("Revoke"), BasePopup.Top), Is.EqualTo((false, (SceneObject?)null, popup)));
    });

    [Test]
    public void ARatingEndsTheAskingAndOpensAPageOnlyIfOneIsNamed([Values] bool isNamed) => Run.Play(async () =>
    {
        await Start();
        if (isNamed)
            RateUsConfig.Instance.FromJson("""{ "_links": { "_dictionary": [["Android", "https://example.org/{0}"]] } }""");
        var prompt = RateUsDataManager.ShowRateUsPopup();
        await Facing<RateUsPopup>();
        await Player.Tap("Rate");
        await prompt;
        // The rating counts as given in both cases; the configured link only decides whether a
        // page is opened.
        Assert.That((RateUsDataManager.IsRateUsConfirmed, _device.Opened.Count), Is.EqualTo((true, isNamed ? 1 : 0)));
    });

    [Test]
    public void EachLastChanceGetsItsOwnAnswerWhenItsBoxHasClosed() => Run.Play(async () =>
    {
        await Start();
        // Five boxes are asked for at once without awaiting them. They open one after another, and
        // each task must get the answer of its own box.
        Task<bool>[] answers = [.. Enumerable.Range(0, 5).Select(static _ => SpecialOfferLastChanceMessageBox.OpenForResultAsync())];
        foreach (var (i, button) in ((string[])["Yes", "Close", "No"]).Index())
        {
            // Leaves time for the previous box to close and the next to open, since the tap goes
            // to whichever is showing.
            await Rest(1.5);
            Assert.That(answers[i].IsCompleted, Is.False);
            await Player.Tap($"Container/{button}");
            await answers[i];
        }
        await Rest(1.5);
        BaseMessageBox.CloseAll(null);
        // The fourth box was open when all were closed, so it counts as declined. The fifth never opened.
        Assert.That(await Task.WhenAll(answers), Is.EqualTo(new[] { true, false, false, false, true }));
    });

    [Test]
    public void TheEnergyClockTicksOnceASecondFromWhereItStands() => Run.Play(async () =>
    {
        await Start();
        var hand = (await Open<MoreEnergyPopup>()).GetBelow<ClockHandRotator>()!;
        // Switching the hand off and on makes it start afresh from the 170 degrees set in between.
        hand.Object.SetActive(false);
        hand.Transform.LocalAngles = new(0, 0, 170);
        hand.Object.SetActive(true);
        // A tick turns the hand by -60 degrees: 170, 110, 50. The readings at 0.9 and 1.9 seconds
        // fall after a tick has finished and before the next begins.
        foreach (var (seconds, angle) in new[] { (0.9, 110), (1, 50) })
        {
            await Rest(seconds);
            Assert.That(hand.Transform.LocalAngles.Z, Is.EqualTo(angle).Within(0.01));
        }
    });

    /// <summary>
    /// The rest at the end lets the chosen box finish opening before a test looks for it.
    /// </summary>
    private async Task Choose(string setting)
    {
        await Start();
        await Open<SettingsPopup>();
        await Player.Tap($"Container/{setting}");
        await Rest();
    }
}
