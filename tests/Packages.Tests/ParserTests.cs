/*
 * Pins down the lenient parsing extensions, which pick a value out of untidy text and return the
 * caller's default when none can be read. The defaults are chosen to differ from the readable
 * results, so a fallback shows. Numbers too large for their type mostly throw instead of falling
 * back.
 */
namespace Velmoran.Tests;

public class ParserTests
{
    private enum Size { Small, Medium, Large }

    /// <summary>
    /// Letters are dropped, not interpreted, so 1e5 becomes 15. A fraction is cut off, not rounded:
    /// -7.9 gives -7. A sign after the digits or two separators make the text unreadable and give
    /// 99.
    /// </summary>
    [TestCase("12 pcs", ExpectedResult = 12)]
    [TestCase("x=3", ExpectedResult = 3)]
    [TestCase("1e5", ExpectedResult = 15)]
    [TestCase("-7.9", ExpectedResult = -7)]
    [TestCase("7,9", ExpectedResult = 7)]
    [TestCase("2147483647", ExpectedResult = int.MaxValue)]
    [TestCase("3-", ExpectedResult = 99)]
    [TestCase("1,000.50", ExpectedResult = 99)]
    [TestCase("abc", ExpectedResult = 99)]
    [TestCase("", ExpectedResult = 99)]
    [TestCase(null, ExpectedResult = 99)]
    public int WholeNumbers(string? text) => text.ParseInt(99);

    [Test]
    public void NumbersBeyondTheirTypeThrowExceptForTheBytesDefault()
    {
        Assert.Throws<OverflowException>(() => "2147483648".ParseInt(1));
        Assert.Throws<OverflowException>(() => "-2147483649".ParseInt(1));
        Assert.Throws<OverflowException>(() => "9999999999999999999".ParseLong(1));
        // The fraction counts in the range check: 255.5 is beyond a byte although 255 fits.
        Assert.Throws<OverflowException>(() => "255.5".TryParseByte(out _));
        Assert.That("9223372036854775807".ParseLong(1), Is.EqualTo(long.MaxValue));
        // ParseByte treats 300 and -1 as unreadable and returns the default 9.
        Assert.That(new[] { "300".ParseByte(9), "-1".ParseByte(9), "255".ParseByte(9) }, Is.EqualTo(new[] { 9, 9, 255 }));
    }

    /// <summary>
    /// Comma and point both serve as the decimal separator, but a second one makes the text
    /// unreadable, hence 4.
    /// </summary>
    [TestCase("1,25", ExpectedResult = 1.25)]
    [TestCase("1.2.3", ExpectedResult = 4)]
    [TestCase("-.5", ExpectedResult = -0.5)]
    public double Fractions(string text) => text.ParseDouble(4);

    /// <summary>
    /// A null expectation means the default is returned. The test asks with both defaults, so a
    /// fixed answer can't pass for it.
    /// </summary>
    [TestCase(" TRUE ", true)]
    [TestCase("false1", false)]
    [TestCase("ИСТИНА", true)]
    [TestCase("ложь", false)]
    [TestCase("1", null)]
    [TestCase("yes", null)]
    [TestCase(null, null)]
    public void TruthIsAWord(string? text, bool? expected)
    {
        Assert.That(text.ParseBool(true), Is.EqualTo(expected ?? true));
        Assert.That(text.ParseBool(false), Is.EqualTo(expected ?? false));
    }

    /// <summary>
    /// A lone number means hours: 90 is 3 days and 18 hours, and the letters in "10 min" change
    /// nothing. A leading minus covers the whole span, and five pieces are too many, which gives
    /// the 7 seconds.
    /// </summary>
    [TestCase("90", "3.18:00:00")]
    [TestCase("10 min", "10:00:00")]
    [TestCase("-1:30", "-01:30:00")]
    [TestCase("01:02:03", "01:02:03")]
    [TestCase("2.03:04:05", "2.03:04:05")]
    [TestCase("1:2:3:4:5", "00:00:07")]
    [TestCase("soon", "00:00:07")]
    [TestCase(null, "00:00:07")]
    public void SpansBeginWithHours(string? text, string expected) =>
        Assert.That(text.ParseTimeSpan(TimeSpan.FromSeconds(7)), Is.EqualTo(TimeSpan.Parse(expected)));

    [Test]
    public void AHugePieceOfASpanThrows() => Assert.Throws<OverflowException>(() => "9999999999".ParseTimeSpan(default));

    /// <summary>
    /// Case is ignored, a number is taken even when no member has it, and an unknown name gives the
    /// default Large, which is 2.
    /// </summary>
    [TestCase("MEDIUM", ExpectedResult = 1)]
    [TestCase("17", ExpectedResult = 17)]
    [TestCase("huge", ExpectedResult = 2)]
    public int Names(string text) => (int)text.ParseEnum(Size.Large);
}
