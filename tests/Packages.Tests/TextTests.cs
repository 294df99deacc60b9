/*
 * Checks the Text component by what it shows and draws: where lines break in several scripts, how
 * a text shrinks into its box, and how markup, emoji, shadow and outline turn into meshes. Apart
 * from the one about a hidden text, the tests build their text with the helper Write, change a
 * setting and read Shown, TextSize, the mesh or the child objects. Shown is the text after markup
 * and line breaking, and the mesh has four vertices for each glyph. End also fails a test during
 * which the game has logged an error.
 */
using System.Numerics;
using Engine;
using Trying;
using Velmoran.UI;

namespace Velmoran.Tests;

public class TextTests
{
    private TestGame _game = null!;

    [SetUp]
    public void Begin() => _game = new();

    [TearDown]
    public void End()
    {
        Assert.That(_game.Errors, Is.Empty);
        _game.Dispose();
    }

    [TestCase("Nola تحب القهوة|والكعك كل صباح", 8)]
    [TestCase("قال لنا اليوم Jean|Paul مرحبا بكم", 8)]
    [TestCase("اشترِ الآن بـ 25 جوهرة", 20)]
    public void WrappedArabicKeepsItsWordsInTheOrderOfReading(string lines, float width)
    {
        // The bar marks the expected break and is a plain space in the input. Typed text and text
        // that has been shaped beforehand must give the same lines, so the first words of the
        // sentence stay on the first line in both forms.
        var typed = lines.Replace('|', ' ');
        foreach (var value in new[] { typed, ArabicShaping.Shape(typed) })
        {
            var text = Write(value, width, 50);
            text.LineBreaking = true;
            Assert.That(text.Shown.Split('\n'), Is.EqualTo(lines.Split('|').Select(ArabicShaping.Shape)));
        }
    }

    [TestCase("获得25<q=Gems>和100<q=Energy>还有3<q=Stars>奖励", 6)]
    [TestCase("等等……“Nola”说……“好”", 4)]
    [TestCase("ジャン・ポール・ノラ", 3.5f)]
    public void ChineseAndJapaneseBreakBesideOtherSignsAndKeepTheirSize(string value, float width)
    {
        var text = Write(value, width, 50);
        text.LineBreaking = true;
        // A factor of 1 means that the room was gained by breaking lines and not by shrinking.
        Assert.That(text.FactorSize, Is.EqualTo(1), text.Shown);
        // No line may begin with a middle dot, an ellipsis or a closing quote, nor end with an
        // opening quote.
        Assert.That(text.Shown.Split('\n'), Has.None.Match("^[・…”]|“$"));
    }

    [TestCase(0.5f, 9, 0.5f, TestName = "Too wide")]
    [TestCase(9, 0.4f, 0.4f, TestName = "Too high")]
    [TestCase(0.5f, 0.25f, 0.25f, TestName = "Too wide and higher still")]
    [TestCase(9, 9, 1, TestName = "Room to spare")]
    public void ATextShrinksAsAWholeByWhatItsBoxLacks(float width, float height, float factor)
    {
        var text = Write("Two words\nand more");
        // The natural size is measured in the huge box of Write, and the new box is a multiple of
        // it. The smaller ratio decides, capped at 1, and applies to both directions: 0.5 wide and
        // 0.25 high gives 0.25.
        var size = text.TextSize;

        text.Boundary = size * new Vector2(width, height);

        Assert.That(text.FactorSize, Is.EqualTo(factor).Within(1e-4));
        Assert.That(Vector2.Distance(text.TextSize, size * factor), Is.LessThan(1e-3));
    }

    // Boxes are measured in letter sizes. They are high enough, so only the width decides.
    [TestCase("  one two three ", 5, "one two\nthree")]
    [TestCase("one\ntwo three four", 5.5f, "one\ntwo three\nfour")]
    [TestCase("Unbreakable", 3, "Unbreakable")]
    [TestCase("a be see Unbreakable you", 5, "a\nbe\nsee\nUnbreakable\nyou", Description = "A word without room looks for its place further up")]
    [TestCase("你好世界，你好世界", 4.2f, "你好\n世界，\n你好世界", Description = "No line begins with a comma, and one ends with it")]
    [TestCase("時間内に届けるとおまけがもらえる。", 14.2f, "時間内に届けると\nおまけがもらえる。", Description = "As long as each other, and no word is torn")]
    [TestCase("改装で「いいね」を集めてレベルアップ。", 14.2f, "改装で「いいね」を\n集めてレベルアップ。", Description = "What is quoted keeps its particle")]
    [TestCase("スター付きの注文で新しいエピソードを開こう。", 15.2f, "スター付きの注文で\n新しいエピソードを開こう。", Description = "An adjective stays with its noun")]
    [TestCase("悲鳴は一時間前までにお知らせください。", 15.4f, "悲鳴は一時間前までに\nお知らせください。", Description = "Not every で is a particle")]
    [TestCase("報酬を受け取るとコインがもらえる。", 7.2f, "報酬を\n受け取ると\nコインが\nもらえる。", Description = "Rather one line more")]
    [TestCase("ﺔﺜﻟﺎﺜﻟﺍ ﺔﻴﻧﺎﺜﻟﺍ ﻰﻟﻭﻷﺍ", 4, "ﻰﻟﻭﻷﺍ\nﺔﻴﻧﺎﺜﻟﺍ\nﺔﺜﻟﺎﺜﻟﺍ", Description = "The first word stands last in the order of drawing")]
    [TestCase("مرحبا \uFE0Fبك", 2, "\uFEDA\uFE91 \uFE0F\uFE8E\uFE92\uFEA3\uFEAE\uFEE3", Description = "Not at one that somebody has put a mark on")]
    public void LinesBreakAtSpaces(string value, float width, string lines)
    {
        // Chinese and Japanese signs count as one letter size each, so these cases can be checked
        // by counting. In a width of 4.2 the four signs 你好世界 would fit, but the comma would then
        // begin the next line, so the break moves up behind 你好. In a width of 7.2, 報酬を受け取ると has
        // eight signs and コインがもらえる。 has nine, so both are split between their phrases and four
        // lines result.
        var text = Write(value, width, 50);
        text.LineBreaking = true;
        // In the last case the width is too small for the text, but its one space carries the mark
        // U+FE0F and so offers no break.
        Assert.That(text.Shown, Is.EqualTo(lines));
    }

    [TestCase("We found a saved game that is further along.", 15, "We found a saved game\nthat is further along.")]
    [TestCase("one two three four\nfive\nsix seven eight nine", 8, "one two\nthree four\nfive\nsix seven\neight nine", Description = "Each paragraph for itself")]
    [TestCase("a be see Unbreakable you", 5, "a\nbe\nsee\nUnbreakable\nyou")]
    [TestCase("Finisci prima la stanza precedente", 17, "Finisci prima\nla stanza precedente")]
    [TestCase("Erreiche erst Level 3.", 9, "Erreiche erst\nLevel 3.", Description = "A number stays with its word")]
    [TestCase("Виконуй замовлення і печи приз за призом.", 15, "Виконуй замовлення\nі печи приз за призом.", Description = "A short word stays with the next")]
    [TestCase("कप जीतने के लिए जनरेटर टैप करें और बुलबुले फोड़ें।", 19, "कप जीतने के लिए जनरेटर\nटैप करें और बुलबुले फोड़ें।", Description = "A Hindi verb stays with its noun")]
    [TestCase("Play in peace. Videos for rewards stay optional.", 20, "Play in peace.\nVideos for rewards stay optional.", Description = "A sentence does not leave its first word behind")]
    public void EvenLinesLeaveNoWordAlone(string value, float width, string lines)
    {
        var text = Write(value, width, 50);
        // Comes before LineBreaking, whose setter lays the text out and must find this switch
        // already on. The paragraph "one two three four" then becomes two lines of two words in a
        // width of 8, rather than leaving a single word over.
        Json.Overwrite(text, """{ "_evenLines": true }""");
        text.LineBreaking = true;
        Assert.That(text.Shown, Is.EqualTo(lines));
    }

    [Test]
    public void ATextThatMustShrinkDoesNotShrinkFurtherForAPause()
    {
        var text = Write("Tipp Generatoren an und lass Blasen platzen: So gewinnst du Pokale.", 17.5f, 3);
        Json.Overwrite(text, """{ "_evenLines": true }""");
        text.LineBreaking = true;
        // A break after the colon would make a first line of 44 characters instead of 35, and the
        // text would have to shrink further to fit the width of 17.5.
        Assert.That(text.Shown, Is.EqualTo("Tipp Generatoren an und lass Blasen\nplatzen: So gewinnst du Pokale."));
    }

    [Test]
    public void AHiddenTextCanBeColouredBeforeItWakes()
    {
        var o = new SceneObject("Text", active: false);
        var text = o.Add<Text>();
        Json.Overwrite(text, """{ "_font": "OpenSans-Bold" }""");
        // The setter runs on an object that has not been active yet. Waking must still leave the
        // renderer with a material.
        text.Color = Color.Black;
        o.SetActive(true);
        Assert.That(text.Renderer.SharedMaterial, Is.Not.Null);
    }

    [Test]
    public void SeveralParagraphsFillTheirBoxToTheEnd([Values(2, 3, 5, 8)] float height)
    {
        const string Value = "Welcome to the café!\nMerge two equal things and they turn into a better one.\n\nGuests pay for what they ordered, and the stars bring you the next room.";
        var text = Write(Value, 9, height);
        text.LineBreaking = true;

        // With line breaks read as spaces both sides must agree, so a break may take the place of
        // a space, but no letter may get lost.
        Assert.That(text.Shown.Replace('\n', ' '), Is.EqualTo(Value.Replace('\n', ' ')));
        Assert.That(text.TextSize.X, Is.LessThan(9.01f));
        // The lower bound keeps the text from shrinking more than it has to: at a height of 5 the
        // block must be at least 4 high.
        Assert.That(text.TextSize.Y, Is.InRange(height * 0.8f, height * 1.001f));
    }

    [Test]
    public void EachAnchorPlacesTheBlockAndLinesUpItsLines([Values] TextAnchor anchor)
    {
        var text = Write("Broad line\ni", 20, 10);
        text.TextAnchor = anchor;
        text.Rebuild();
        // Anchors count row by row from the upper left. A value of 5 gives 5 % 3 - 1 = 1 and 1 - 5
        // / 3 = 0, which is the right edge at middle height.
        var (column, row) = ((int)anchor % 3 - 1, 1 - (int)anchor / 3);

        // The rim of a letter and the air beside it are all that may lie between it and the edge.
        var bounds = text.Renderer.Bounds;
        // The box is 20 by 10 around the origin, so its edges lie at 10 and 5. A block 4 wide that
        // is anchored on the right has its centre at 10 - 2 = 8.
        var edge = new Vector2(column * (10 - bounds.Size.X / 2), row * (5 - bounds.Size.Y / 2));
        Assert.That(Vector2.Distance(new(bounds.Center.X, bounds.Center.Y), edge), Is.LessThan(0.3f));

        // The last four vertices are the letter i, alone in the short second line. It must stand
        // at the left rim, in the middle or at the right rim of the block, as the column says.
        var last = text.MeshFilter.Mesh!.Vertices[^4..];
        var place = (last[0].X + last[1].X) / 2 - bounds.Center.X;
        Assert.That(place, Is.EqualTo(column * bounds.Size.X / 2).Within(0.3f));
    }

    [Test]
    public void OnTheLeftATextStandsStillWhileItIsTyped()
    {
        var text = Write("M", 20, 10);
        text.TextAnchor = TextAnchor.MiddleLeft;
        text.Rebuild();
        // A corner of the M. It must stay where it is, whichever of the letters or the picture
        // below come after it.
        var edge = text.MeshFilter.Mesh!.Vertices[0].X;
        foreach (var value in new[] { "Mr", "Mrj", "Mrjf", "M and <q=Gems>" })
        {
            text.Value = value;
            Assert.That(text.MeshFilter.Mesh!.Vertices[0].X, Is.EqualTo(edge).Within(1e-4), value);
        }
    }

    /// <summary>
    /// What has to be centred is the drawn shape of the digits, not the space that the font
    /// reserves around them, hence the tight tolerance.
    /// </summary>
    [TestCase("1")]
    [TestCase("71")]
    public void NumbersStandInTheMiddleOfTheirBadge(string value) =>
        Assert.That(Write(value).Renderer.Bounds.Center.X, Is.EqualTo(0).Within(1e-3));

    [TestCase("<c=f00>a", "#FF0000FF")]
    [TestCase("<c=ff000080>a", "#FF000080")]
    [TestCase("<c=red>a</c>b", "#102030FF")]
    [TestCase("<c=#ff0000>a", "#102030FF")]
    [TestCase("<c=Title>a", "#8E2A4CFF")]
    [TestCase("<c=red><c=blue>a</c>b", "#102030FF", Description = "Tags do not nest")]
    public void MarkupColoursTheLastLetter(string value, string color)
    {
        var text = Write(value);
        text.Color = new Color32(0x10, 0x20, 0x30);
        text.Rebuild();
        // The last vertex belongs to the last letter. Where the expected colour is the one set
        // above, no tag applies to that letter: it was closed before, or its value was not
        // understood, as with a leading #.
        Assert.That(text.MeshFilter.Mesh!.Colors[^1].ToString(), Is.EqualTo(color));
    }

    [TestCase("a", 1)]
    [TestCase("<s=2>a", 2)]
    [TestCase("<size= 1,5 >a", 15, Description = "A comma parts thousands")]
    [TestCase("<s=large>a", 1)]
    [TestCase("<s=2></s>a", 1)]
    [TestCase("<p=Title>a", 1.2f)]
    public void MarkupSizesLettersAlsoAfterTheTextWasScaled(string value, float factor)
    {
        var text = Write(value);
        // Taken at scale 1 as the base for both checks. A size tag makes the line higher by its
        // number; one that encloses nothing, or whose value is no number, leaves the factor at 1.
        var plain = text.FontLineHeight;
        Assert.That(text.TextSize.Y, Is.EqualTo(factor * plain).Within(1e-3));
        text.Scale = 3;
        Assert.That(text.TextSize.Y, Is.EqualTo(3 * factor * plain).Within(1e-3));
    }

    /// <summary>
    /// A br tag becomes a line break, a tab four spaces, and a carriage return is dropped. A known
    /// picture leaves a backtick as its placeholder, an unknown one leaves nothing.
    /// </summary>
    [TestCase("a<br>b\tc\r", "a\nb    c")]
    [TestCase("1 < 2", "1 < 2")]
    [TestCase("<B>x</wrong>", "<B>x</wrong>")]
    [TestCase("a<q=Nothing>b<q=Gems>", "ab`")]
    [TestCase("😀 and", " and", Description = "Emoji are off")]
    public void WhatIsNoTagStaysAsTyped(string value, string shown) => Assert.That(Write(value).Shown, Is.EqualTo(shown));

    [Test]
    public void APriceShowsItsGemInTheMiddleOfTheLine()
    {
        var text = Write("25<s=1.15><q=Gems></s>");
        // Two digits with four vertices each, so 4 to 7 are the 5. Vertex 6 lies on its right
        // side, and 5 and 6 differ in height, so their mean is the middle of the digit.
        var number = text.MeshFilter.Mesh!.Vertices[..8];
        var gem = text.Quads.Single().MeshRenderer.Bounds;

        Assert.That(Math.Max(gem.Size.X, gem.Size.Y), Is.EqualTo(1.15f).Within(1e-3));
        Assert.That(gem.Min.X, Is.GreaterThan(number[6].X - 0.1f));
        Assert.That(gem.Center.Y, Is.EqualTo((number[5].Y + number[6].Y) / 2).Within(0.1f));
    }

    [Test]
    public void EffectsAndPicturesFollowTheTextAtOnce()
    {
        var text = Write("<c=ffffff80>a</c> <q=Gems>");
        // Layer, order and visibility are set before the effects exist, so shadow and outline must
        // take them over when they are built. The gem is there already and must follow each
        // change.
        text.Object.SetLayer(3, true);
        text.SortingOrder = 7;
        text.Visible = false;
        (text.Shadow, text.Outline) = (true, true);
        text.RebuildEffects();
        // No rebuild comes after this, so the setter itself has to recolour the gem and the
        // copies.
        text.Color = new(1, 1, 1, 0.5f);

        var parts = text.Object.AllBelow<MeshRenderer>();
        Assert.That(parts, Has.Count.EqualTo(11), "The letters, the gem, a shadow and eight copies of the outline");
        Assert.That(parts, Has.All.Matches<MeshRenderer>(r => r is { Enabled: false, SortingOrder: 7, Object.Layer: 3 }));
        // The letter is half transparent itself, which counts for its shadow but not for its outline.
        Assert.That(AlphaOf("Shadow"), Is.EqualTo(64));
        // Four layers of opacity a cover 1 - (1 - a)^4. To cover one half, a has to be 0.16, which
        // is about 41 of 255 for each copy.
        Assert.That(1 - MathF.Pow(1 - AlphaOf("Outline") / 255f, 4), Is.EqualTo(0.5f).Within(0.01f), "Four copies lie over each other");
        Assert.That(AlphaOf("Gems"), Is.EqualTo(128));

        (text.Shadow, text.Outline) = (false, false);
        text.RebuildEffects();
        Assert.That(text.Object.Children.Single().Name, Is.EqualTo("Gems"));

        int AlphaOf(string part) => text.Object.Find(part)!.Get<MeshFilter>()!.Mesh!.Colors[0].A;
    }

    [Test]
    public void UnderMovingColoursShadowAndOutlineAreAsDenseAsTheTextUntilTheyAreRebuilt()
    {
        var text = Write("<c=Rainbow>a</c>");
        text.Color = new(1, 1, 1, 0.8f);
        (text.Shadow, text.ShadowData.Color, text.Outline, text.OutlineData.Color) = (true, new(0, 0, 0, 0.5f), true, new(0, 0, 0, 0.5f));
        _game.Step();
        text.RebuildEffects();
        // Right after a rebuild the shadow's own 0.5 counts: 0.8 * 0.5 * 255 = 102.
        Assert.That(AlphaOf("Shadow"), Is.EqualTo(102));
        _game.Step();
        // The step has recoloured the moving letters and given the copies the 0.8 of the text
        // alone, which is 204.
        Assert.That((AlphaOf("Shadow"), AlphaOf("Outline")), Is.EqualTo((204, 204)));

        int AlphaOf(string part) => text.Object.Find(part)!.Get<MeshFilter>()!.Mesh!.Colors[0].A;
    }

    [TestCase(0.03f)]
    [TestCase(0.05f)]
    [TestCase(0.1f, Description = "Copies of round letters stand nearer")]
    public void AnOutlineIsAsWideAsItSays(float width)
    {
        var text = Write("H");
        (text.Outline, text.OutlineData.Offset) = (true, width);
        text.RebuildEffects();

        var edge = text.Object.Children.Min(o => o.Get<MeshRenderer>()!.Bounds.Min.X);
        // The distance from the left rim of the letter to that of the leftmost copy. Quality is
        // the size in which glyphs are asked of the font, so the tolerance is one pixel of a
        // glyph.
        Assert.That(text.Renderer.Bounds.Min.X - edge, Is.EqualTo(width).Within(1f / text.Quality));
    }

    [Test]
    public void ACopyOfATextTakesItsEffectsOver()
    {
        var text = Write("a<q=Gems>");
        text.Outline = true;
        text.RebuildEffects();
        var copy = text.Object.Copy();
        // One gem and eight copies for the outline: nothing may be built twice or, as the next
        // line checks, arrive without a mesh.
        Assert.That(copy.Children, Has.Count.EqualTo(9));
        Assert.That(copy.AllBelow<MeshFilter>().All(f => f.Mesh is { VertexCount: > 0 }));
    }

    [TestCase("👨‍👩‍👧", 1)]
    [TestCase("👋🏽🇫🇷🇯🇵", 3)]
    [TestCase("1️⃣2", 1)]
    [TestCase("12*#", 0)]
    [TestCase("❤️ and →", 1, Description = "An arrow has no colours and is drawn like a letter")]
    public void EmojiAreOnePictureEach(string value, int count)
    {
        var text = Write(value);
        text.AllowEmoji = true;
        Assert.That(text.CountEmojis, Is.EqualTo(count));
        Assert.That(text.Quads, Has.Count.EqualTo(count));
        // The joined family is the one case with a single emoji and nothing beside it. The keycap
        // and the heart share their texts with letters, and the hand with its skin tone is
        // followed by two flags.
        Assert.That(text.OnlyOneEmoji, Is.EqualTo(value == "👨‍👩‍👧"));
    }

    [Test]
    public void ASyllableInHindiIsOneGlyph()
    {
        var text = Write("हिन्दी");
        // A glyph is two triangles, so six indices. The six code points of the word form two
        // syllables.
        var drawn = text.MeshFilter.Mesh!.Triangles.Length / 6;
        Assert.That(drawn, Is.EqualTo(2));
    }

    [Test]
    public void ChangesAreToldWithTheTextAsItIsShown()
    {
        var text = Write("a");
        var heard = new List<string>();
        text.ValueChanged += heard.Add;
        text.Value = "a";
        text.Value = "b\tc";
        text.Scale = 2;
        text.Value = null!;
        // Setting an equal value and changing the scale tell nothing. Null counts as an empty
        // text, which has no size and switches its renderer off.
        Assert.That(heard, Is.EqualTo(["b    c", ""]));
        Assert.That((text.TextSize, text.Renderer.Enabled), Is.EqualTo((Vector2.Zero, false)));
    }

    [Test]
    public void LettersStayReadableWhenTheAtlasGrows([Values] bool isAway)
    {
        var text = Write("a");
        var before = text.MeshFilter.Mesh!.Uvs()[0];
        text.Object.SetActive(!isAway);
        // 150 sizes of one letter fill the atlas until it has to grow, which moves the glyphs that
        // are already in it.
        for (var size = 100; size < 250; size++)
            text.Font!.TryGetGlyph("W", size, FontStyle.Normal, out _);
        _game.Step();
        text.Object.SetActive(true);

        text.Font!.TryGetGlyph("a", text.Quality, FontStyle.Normal, out var glyph);
        var after = text.MeshFilter.Mesh!.Uvs()[0];
        // Proves that the a did move; without this the next check could pass on coordinates that
        // never changed. A text that was switched off meanwhile has to catch up when it comes
        // back.
        Assert.That(after, Is.Not.EqualTo(before));
        Assert.That(after.Y, Is.EqualTo(glyph.WithRim().Uv.MaxY));
    }

    [Test]
    public void ARebuildOfTheSameLengthAllocatesNextToNothing()
    {
        var text = Write("");
        text.Outline = true;
        string[] values = ["<c=red>1234</c> coins", "<c=red>4321</c> coins"];
        // Lets the buffers reach their size first, so that the measured rounds show the steady
        // cost. The values alternate because setting an equal one is no change.
        for (var i = 0; i < 10; i++)
            text.Value = values[i % 2];
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            text.Value = values[i % 2];
        Assert.That((GC.GetAllocatedBytesForCurrentThread() - before) / 100, Is.LessThan(1000));
    }

    [Test]
    public void CharactersAreWrittenWithoutGarbageAndGiveWayToAString()
    {
        var text = Write("old");
        text.Shadow = text.Outline = true;
        // Value is read after the measurement, where creating its string may cost memory.
        Assert.That(Memory.Taken(() =>
        {
            text.Write("01:59");
            text.Write("01:58");
        }), Is.Zero);
        Assert.That((text.Value, text.Shown), Is.EqualTo(("01:58", "01:58")));
        text.Value = "";
        Assert.That((text.Value, text.Shown), Is.EqualTo(("", "")));
    }

    /// <summary>
    /// The default box is so large that a short text neither breaks nor shrinks in it. RichText
    /// comes before the value, so that the first layout already reads the markup.
    /// </summary>
    private static Text Write(string value, float width = 1000, float height = 1000)
    {
        var text = new SceneObject("Text").Add<Text>();
        text.Boundary = new(width, height);
        text.RichText = true;
        text.Value = value;
        return text;
    }
}
