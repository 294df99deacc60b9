/*
 * Checks how enum values are read from texts and how classes are found by interface or base class,
 * using small types declared here.
 */
namespace Velmoran.Tests;

public class TypeTests
{
    private interface ISweet;
    private interface IVerySweet : ISweet;
    private class Cake : IVerySweet;
    private class Tart : Cake;

    private enum Mood { Calm, Happy, Angry = 3 }

    [TestCase("Happy", 1, 1)]
    [TestCase("happy", 0, 1, Description = "Only the second form forgives small letters")]
    [TestCase("3", 3, 3)]
    [TestCase("42", 42, 42, Description = "Also a number that has no name")]
    [TestCase("Hungry", 0, null)]
    [TestCase(null, 0, null)]
    public void MoodsAreReadFromTexts(string? text, int parsed, int? tried)
    {
        // Parse falls back to the given Calm, so "happy" gives 0 here and 1 below.
        Assert.That((int)EnumUtils.Parse(text, Mood.Calm), Is.EqualTo(parsed));
        var (success, value) = EnumUtils.TryParse<Mood>(text);
        Assert.That(success ? (int?)value : null, Is.EqualTo(tried));
    }

    [Test]
    public void ClassesAreFoundByWhatTheyAre()
    {
        // Tart gets ISweet through Cake and IVerySweet. A base class does not count as an
        // interface, and GetTypes leaves out Cake itself.
        Assert.That(typeof(Tart).ImplementsInterface(typeof(ISweet)));
        Assert.That(typeof(Tart).ImplementsInterface(typeof(Cake)), Is.False);
        Assert.That(GetType().Assembly.GetTypes(typeof(Cake)), Is.EqualTo(new[] { typeof(Tart) }));
    }
}
