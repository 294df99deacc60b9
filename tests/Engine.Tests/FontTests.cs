/*
 * Checks the glyphs a font hands out and the atlas on which they are drawn. A glyph's Uv is a
 * fraction of the atlas and goes out of date when the atlas grows, so Picture turns it into pixels
 * and copies them while it is valid. Tests then compare such copies, or the glyph's measures
 * without the Uv. A new language, window size or notice of a rebuilt atlas is tested by asking for
 * the glyph again.
 */
using Trying;

namespace Engine.Tests;

public class FontTests
{
    private TestGame _game = null!;
    private Font _font = null!;

    [SetUp]
    public void Begin()
    {
        _game = new();
        _font = Font.Open("OpenSans-ExtraBold")!;
    }

    [TearDown]
    public void End() => _game.Dispose();

    [Test]
    public void TheAtlasGrowsWithOneNoticeAFrameAndEveryGlyphKeepsItsPicture()
    {
        var notices = 0;
        Font.Rebuilt += () => notices++;
        _font.TryGetGlyph("A", 64, FontStyle.Normal, out var before);
        var picture = Picture(before);

        // Thirty sizes of 26 letters make 780 glyphs, enough to outgrow the height of 2048 checked
        // below.
        for (var size = 100; size < 400; size += 10)
            for (var c = 'A'; c <= 'Z'; c++)
                Assert.That(_font.TryGetGlyph([c], size, FontStyle.Normal, out _));
        Assert.That(notices, Is.Zero, "Never inside a request");
        _game.Step();

        _font.TryGetGlyph("A", 64, FontStyle.Normal, out var after);
        Assert.That(notices, Is.EqualTo(1));
        Assert.That(Font.Atlas.Height, Is.GreaterThan(2048));
        Assert.That(after.Uv, Is.Not.EqualTo(before.Uv));
        Assert.That(Picture(after), Is.EqualTo(picture));
        // Rules out that two empty pictures were compared.
        Assert.That(picture.Max(), Is.EqualTo(255));
        _game.Step();
        Assert.That(notices, Is.EqualTo(1));
    }

    [TestCase("ж")]
    [TestCase("\uFEF3", TestName = "Arabic")]
    [TestCase("क")]
    [TestCase("中")]
    [TestCase("あ")]
    [TestCase("한")]
    public void EveryScriptOfTheGameHasAGlyph(string character)
    {
        Assert.That(_font.TryGetGlyph(character, 64, FontStyle.Normal, out var glyph));
        // The ranges are wide, to allow for different scripts at size 64, and only shut out empty
        // glyphs or ones of the wrong scale.
        Assert.That(glyph.Width, Is.InRange(10, 80));
        Assert.That(glyph.Advance, Is.InRange(15, 80));
    }

    /// <summary>
    /// The character has one code point in both languages but is drawn differently, so only the
    /// language can choose the shape.
    /// </summary>
    [Test]
    public void ChineseCharactersTakeTheShapeOfTheLanguage()
    {
        _font.TryGetGlyph("直", 64, FontStyle.Normal, out var chinese);
        var before = Picture(chinese);
        Font.Language = "ja";
        _font.TryGetGlyph("直", 64, FontStyle.Normal, out var japanese);
        Assert.That(Picture(japanese), Is.Not.EqualTo(before));
    }

    [Test]
    public void AClusterIsOneGlyphNarrowerThanItsParts()
    {
        Assert.That(_font.TryGetGlyph("क्षि", 64, FontStyle.Normal, out var cluster));
        _font.TryGetGlyph("क", 64, FontStyle.Normal, out var first);
        _font.TryGetGlyph("ष", 64, FontStyle.Normal, out var second);
        // The cluster also contains a vowel sign, which the two parts lack, hence the 10 added to
        // the upper limit.
        Assert.That(cluster.Advance, Is.InRange(first.Advance, first.Advance + second.Advance + 10));
    }

    /// <summary>
    /// A line feed, a soft hyphen, a zero width joiner, half of a surrogate pair and a code point
    /// without a character.
    /// </summary>
    [Test]
    public void WhatIsNoCharacterToSeeHasNoGlyph([Values(0x0A, 0xAD, 0x200D, 0xD83D, 0x0378)] int character) =>
        Assert.That(_font.TryGetGlyph([(char)character], 64, FontStyle.Normal, out _), Is.False);

    [Test]
    public void LargeWindowsDrawFinerAndMeasureTheSame()
    {
        Screen.Resize(540, 960);
        _game.Step();
        _font.TryGetGlyph("g", 64, FontStyle.Normal, out var plain);
        // Taken before the window grows, because the fraction only fits the atlas of this moment.
        var pixels = plain.Uv.Width * Font.Atlas.Width;

        Screen.Resize(1440, 2560);
        _game.Step();
        _font.TryGetGlyph("g", 64, FontStyle.Normal, out var fine);

        Assert.That(fine with { Uv = default }, Is.EqualTo(plain with { Uv = default }));
        // The window grows by about 2.67, but the glyph is drawn at exactly twice the pixels.
        Assert.That(fine.Uv.Width * Font.Atlas.Width, Is.EqualTo(2 * pixels));
    }

    private static byte[] Picture(Glyph glyph)
    {
        var atlas = GlyphAtlas.Current;
        // Rounds, since a fraction times the size may fall just below the whole pixel and a plain
        // cast would then be one short.
        var (x, y) = ((int)MathF.Round(glyph.Uv.X * atlas.Width), (int)MathF.Round(glyph.Uv.Y * atlas.Height));
        var (width, height) = ((int)MathF.Round(glyph.Uv.Width * atlas.Width), (int)MathF.Round(glyph.Uv.Height * atlas.Height));
        return [.. Enumerable.Range(0, height).SelectMany(row => atlas.Levels[0].From(x, y + row)[..width].ToArray())];
    }
}
