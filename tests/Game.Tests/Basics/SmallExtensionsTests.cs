/*
 * Checks small helpers that read comparison signs, shorten counts, find emotions in dialogue tags,
 * give currencies their look and read a mark from view parameters.
 */
using Lumora.Story;

namespace Lumora.Tests;

public class SmallExtensionsTests : GameTest
{
    /// <summary>
    /// Spaces around the sign are ignored when it is read, but the error for an unknown sign
    /// repeats them.
    /// </summary>
    [TestCase("<", "true false false")]
    [TestCase(">", "false false true")]
    [TestCase("<=", "true true false")]
    [TestCase(" >= ", "false true true")]
    [TestCase("==", "false true false")]
    [TestCase("!=", "true false true")]
    public void SettingsCompareByText(string text, string expected) =>
        Assert.That(string.Join(" ", new[] { 1, 2, 3 }.Select(a => text.Operator(a, 2))).ToLowerInvariant(), Is.EqualTo(expected));

    [Test]
    public void AnUnknownComparisonIsNamedAsItStands() =>
        Assert.That(() => " => ".Operator(1, 1), Throws.ArgumentException.With.Message.EqualTo("Invalid comparison operator:  => "));

    /// <summary>
    /// The unit is chosen before rounding, so 999,999 becomes "1000,0k" and not "1,0M". The comma
    /// comes from the culture set for the test.
    /// </summary>
    [TestCase(-5, "-5")]
    [TestCase(999, "999")]
    [TestCase(1000, "1,0k")]
    [TestCase(999_999, "1000,0k")]
    [TestCase(2_500_000, "2,5M")]
    [TestCase(2_000_000_000, "2,0B")]
    [SetCulture("de-DE")]
    public void LargeCountsAreShortAndWrittenAsInThePlayersCountry(int count, string expected) =>
        Assert.That(count.ToFollowersString(), Is.EqualTo(expected));

    /// <summary>
    /// Tags without exactly one value are passed over, as "emotion" and "emotion:Anger:1" show. A
    /// name in the wrong case ends the search with the fallback, though a good tag follows.
    /// </summary>
    [TestCase("", ChatEmotion.Flirt)]
    [TestCase("emotion,emotion:Anger", ChatEmotion.Anger)]
    [TestCase("emotion:Anger:1,emotion:Happy,emotion:Anger", ChatEmotion.Happy)]
    [TestCase("emotion:happy,emotion:Anger", ChatEmotion.Flirt)]
    [TestCase("#line:1,my emotion:Surprise", ChatEmotion.Surprise)]
    public void TheFirstWholeTagSaysTheEmotion(string tags, ChatEmotion expected)
    {
        // No tags are passed as null, which must give the fallback and contain nothing.
        var line = new DialogueLine("Hello", "Nola", tags == "" ? null : tags.Split(','));
        Assert.That((line.Emotion(ChatEmotion.Flirt), line.Person(), line.ContainsTag("emo")), Is.EqualTo((expected, Person.Nola, tags != "")));
    }

    [Test]
    public void EveryCurrencyHasItsIcon()
    {
        // Unknown is left out, as the one value that need not have an icon.
        foreach (var currency in Enum.GetValues<Currency>().Except([Currency.Unknown]))
            Assert.That((currency.Sprite() != null, currency.OutlineColor().A), Is.EqualTo((true, 1)), $"{currency}");
    }

    [Test]
    public void TheTopBarMarkCountsWhateverItsValue()
    {
        // The mark counts by being there, so even a value of false gives true; only the missing
        // parameter gives false.
        Assert.That(new ViewParam("IsChangeTopBarOnCloseDenied", false).IsChangeTopBarOnCloseDenied());
        Assert.That(((ViewParam?)null).IsChangeTopBarOnCloseDenied(), Is.False);
    }
}
