/*
 * Compares the output of ArabicShaping.Shape with expected character codes, for letters, marks,
 * numbers, brackets, names and line breaks. Each case is shaped, turned into hexadecimal codes and
 * compared, then shaped again to show that a second pass changes nothing. A further test joins
 * shaped text to typed text, as happens when a finished sentence is extended.
 */
using Velmoran.UI;

namespace Velmoran.Tests;

public class ArabicShapingTests
{
    // The expected texts stand in the order of drawing, written as codes so that no editor turns them round.
    [TestCase("مرحبا", "FE8E FE92 FEA3 FEAE FEE3", Description = "Each letter in the form that its neighbours ask for")]
    [TestCase("لا", "FEFB", Description = "Two letters that are always one")]
    [TestCase("بلا", "FEFC FE91")]
    [TestCase("لًا", "FEFB 064B", Description = "And keep the mark between them")]
    [TestCase("بَب", "FE90 FE91 064E", Description = "A mark stays behind its letter")]
    [TestCase("ب ❤️ د", "FEA9 0020 2764 FE0F 0020 FE8F", Description = "And what colours a heart behind the heart")]
    [TestCase("ب 25% (ب)", "0028 FE8F 0029 0020 0032 0035 0025 0020 FE8F", Description = "Numbers keep their order, brackets turn")]
    [TestCase("ب 12:30 - Hi 5", "0048 0069 0020 0035 0020 002D 0020 0031 0032 003A 0033 0030 0020 FE8F", Description = "A time and a name are two things")]
    [TestCase("ب\nد", "FE8F 000A FEA9", Description = "Lines stay where they are")]
    [TestCase("Hi بد!", "0048 0069 0020 FEAA FE91 0021", Description = "A name in an English sentence")]
    [TestCase("بـ 25 د", "FEA9 0020 0032 0035 0020 0640 FE91", Description = "A tatweel asks for no second shaping")]
    [TestCase("بد بد N (2)", "004E 0020 0028 0032 0029 0020 FEAA FE91 0020 FEAA FE91", Description = "Brackets stay with their name")]
    [TestCase("😀 بد!", "0021 FEAA FE91 0020 D83D DE00", Description = "An emoji does not decide where the line begins")]
    [TestCase("Al بد بد", "FEAA FE91 0020 FEAA FE91 0020 0041 006C", Description = "Nor does a name")]
    [TestCase("<c=red>ب</c>", "003C 0063 003D 0072 0065 0064 003E 0628 003C 002F 0063 003E", Description = "Left to the component that reads the tags")]
    public void LettersTakeTheirFormAndPlace(string typed, string drawn)
    {
        var shaped = ArabicShaping.Shape(typed);
        // Codes are taken per UTF-16 unit, so one emoji counts as two: D83D DE00.
        Assert.That(string.Join(' ', shaped.Select(c => ((int)c).ToString("X4"))), Is.EqualTo(drawn));
        // Text with a tag comes back as typed, its letter still 0628 and not a shaped form, so
        // only the rest has to prove that shaping twice is harmless.
        if (!typed.Contains('<'))
            Assert.That(ArabicShaping.Shape(shaped), Is.EqualTo(shaped), "Once is enough");
    }

    /// <summary>
    /// The first part ends in a line break here and in a space below, so the join is tried both
    /// across lines and within one.
    /// </summary>
    [TestCase("بدًا 4 بلا.\n", "دب.")]
    [TestCase("بدًا بلا: 25. ", "دب بد.")]
    public void AShapedSentenceAndATypedOneReadAsIfShapedTogether(string first, string second) =>
        Assert.That(ArabicShaping.Shape(ArabicShaping.Shape(first) + second), Is.EqualTo(ArabicShaping.Shape(first + second)));
}
