/*
 * Checks LocalizableText, the component that writes an entry's text into a Text. Most tests take
 * their labels from one loaded scene object, in a fixed order: a plain entry, one with prefix and
 * postfix, one with two slots, and one without an entry. SwitchTo changes the SDK's language and
 * then forces TextLocalization to announce it, which makes labels refresh. Deliver changes a table
 * without telling anyone, so a refresh has to follow before labels show the new words.
 */
using Lumora.Localization;
using static Lumora.Localization.SystemLanguage;

namespace Lumora.Tests;

public class LocalizableTextTests : LanguageTest
{
    [Test]
    public void LabelsShowTheirEntriesAtOnceAndFollowTheLanguageWhileTheyLive()
    {
        Text[] labels = [.. Labels().Select(l => l.TextMesh)];
        Assert.That(labels.Select(l => l.Value), Is.EqualTo(["Play", "« Rewards »", "Given: /", "No entry"]));

        // A destroyed label must stop listening and keeps "Play", while an inactive one is still
        // alive and must follow the language.
        labels[0].Object.Destroy();
        labels[1].Object.SetActive(false);
        SwitchTo("de");
        Assert.That(labels.Select(l => l.Value), Is.EqualTo(["Play", "« Belohnungen »", "Gegeben: /", "No entry"]));
    }

    [Test]
    public void AForcedStartRefreshesLabelsInTheSameLanguage()
    {
        var label = Labels()[0];
        Deliver(Keys.Common.Play, "Off we go");
        // Without force, naming the current language again does nothing, so the delivered text
        // stays unseen.
        TextLocalization.InitLanguage(English_en, false);
        Assert.That(label.TextValue, Is.EqualTo("Play"));
        TextLocalization.InitLanguage(English_en, true);
        Assert.That(label.TextValue, Is.EqualTo("Off we go"));
    }

    [Test]
    public void ParametersFillTheirSlotsAndOutliveAChangeOfLanguage()
    {
        var (plain, counted) = (Labels()[0], Labels()[2]);
        // Setting parameters needs the entry in a registered asset; without one the text comes out
        // empty, as the next test shows.
        Register(counted.Entry!);
        counted.SetParams(new IndexedParameter(1, 5));
        Assert.That(counted.TextValue, Is.EqualTo("Given: /5"));

        counted.TextValue = plain.TextValue = "Stale";
        // Indexes 5 and -1 match no slot and are ignored, but the label is still redrawn with the
        // 5 it kept. The plain label has no slots, so its "Stale" is left alone.
        counted.SetParams(new(5, 1), new(-1, 1));
        plain.SetParams(new IndexedParameter(0, 1));
        Assert.That((counted.TextValue, plain.TextValue), Is.EqualTo(("Given: /5", "Stale")));

        SwitchTo("de");
        Assert.That(counted.TextValue, Is.EqualTo("Gegeben: /5"));
    }

    [Test]
    public void WithoutAnAssetSettingParametersLeavesPrefixAndPostfix()
    {
        var label = Labels()[1];
        label.Entry = Resources.Load<Entry>(Keys.Common.DayHour);
        label.SetParams(new IndexedParameter(0, 1));
        // The count comes from the entry itself and needs no asset. The two spaces belong to the
        // prefix and the postfix, with nothing between them.
        Assert.That((label.ParametersCount, label.TextValue), Is.EqualTo((2, "«  »")));
    }

    [Test]
    public void ATextWithTooManyPlaceholdersShowsAsItIsAndStopsNobody()
    {
        var labels = Labels();
        labels[2].Entry = Resources.Load<Entry>("Shop/Nowhere");
        // The switch comes before the deliveries, so that they land in the German table.
        SwitchTo("de");
        Deliver(Keys.Common.Play, "Spiel {0}");
        Deliver(Keys.Common.Rewards, "Preise");
        TextLocalization.InitLanguage(German_de, true);
        // The second refresh meets the same bad text again, yet only one error may be logged.
        TextLocalization.InitLanguage(German_de, true);
        Assert.That(labels[..3].Select(l => l.TextValue), Is.EqualTo(["Spiel {0}", "« Preise »", "Shop/Nowhere"]));
        Assert.That(Run.Errors, Has.One.Items.And.One.Contain(Keys.Common.Play));
    }

    [Test]
    public void ALanguageSetDirectlyShowsTheStoredTextInArabicWithItsOwnDigits()
    {
        var label = new SceneObject("Bare").Add<LocalizableText>();
        label.Entry = NewEntry("Shop/Open", (German_de, "Noch {0}"), (Arabic_ar_AE, "بَعد 12"));
        // The entry is never registered, so its stored texts are used. French is missing and
        // leaves the German words. Arabic is shaped into joined letter forms in visual order,
        // loses its vowel mark and gets Arabic digits.
        Assert.That(new[] { German_de, French_fr, Arabic_ar_AE }.Select(Shown), Is.EqualTo(["Noch {0}", "Noch {0}", "١٢ \uFEAA\uFECC\uFE91"]));

        string Shown(SystemLanguage language)
        {
            label.SetLanguage(language);
            return label.Get<Text>()!.Value;
        }
    }

    /// <summary>
    /// An empty part is never found here, unlike with string.Contains, which finds it in any text.
    /// </summary>
    [TestCase("Lantern", "TERN", true, true)]
    [TestCase("Lantern", "TERN", false, false)]
    [TestCase("Lantern", "", true, false)]
    public void ASearchFindsNoEmptyText(string text, string part, bool caseIgnore, bool found) => Assert.That(text.Contains(part, caseIgnore), Is.EqualTo(found));

    /// <summary>
    /// Each call copies the loaded object, so what a test does to its labels does not reach the
    /// next one.
    /// </summary>
    private static LocalizableText[] Labels() => [.. Resources.Load<SceneObject>("Trials/Languages/Labels")!.Copy().AllBelow<LocalizableText>()];
}
