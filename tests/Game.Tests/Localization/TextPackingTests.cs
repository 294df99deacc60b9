/*
 * Checks the build step that turns the key list and the language files into accessors and packed
 * tables. KeyList.Parse reads lines such as "Shop/Left 2", a key and its number of values.
 * Accessors.Write refuses keys that make no usable identifier, TextTables.Faults lists bad texts,
 * and TextTables.Write produces the files that PKLanguageLocalization.Parse reads in the game.
 */
using Lumora.Online;
using Lumora.TextPacking;

namespace Lumora.Tests;

public class TextPackingTests
{
    /// <summary>
    /// The message names the second key, the one that brings the conflict. Shop/open clashes
    /// because first letters are raised, and Shop/Open/Open because its repeated part folds into
    /// Shop.Open, already a group. A name cannot be both a text and a group, nor start with a
    /// digit.
    /// </summary>
    [TestCase("Shop/Open", "Shop/Open 1", "Shop/Open: The key is listed twice")]
    [TestCase("Shop/Open", "Shop/open", "Shop/open: The identifier Shop.Open clashes")]
    [TestCase("Shop/Open", "Shop/Open/Late", "Shop/Open/Late: The identifier Shop.Open.Late clashes")]
    [TestCase("Shop/Open/Late", "Shop/Open/Open", "Shop/Open/Open: The identifier Shop.Open clashes")]
    [TestCase("Shop/Open", "Shop/Shop/Open", "Shop/Shop/Open: The identifier")]
    [TestCase("Shop/Open", "Shop/2for1", "Shop/2for1: A key is written")]
    public void ABadKeyStopsTheBuildByName(string first, string second, string fault) =>
        Assert.That(() => Accessors.Write(KeyList.Parse([first, second])), Throws.TypeOf<InvalidDataException>().With.Message.StartWith(fault));

    /// <summary>
    /// A translation may reorder or repeat placeholders, but may not lose one or a tag. With two
    /// values the highest slot is {1}, so {2} does not format.
    /// </summary>
    [TestCase("de", "<b>{1}</b> von {0}, ja {0}", null)]
    [TestCase("de", null, "Shop/Left (de): The text is missing")]
    [TestCase("ja", "<b>{0}</b> {1} {2}", "Shop/Left (ja): The text does not format with 2")]
    [TestCase("ar", "<b>{0</b> {1}", "Shop/Left (ar): The text does not format")]
    [TestCase("fr", "<b>{0}</b>", "Shop/Left (fr): The text must hold the placeholders and tags")]
    [TestCase("hi", "<b>{0} {1}", "Shop/Left (hi): The text must hold the placeholders and tags")]
    [TestCase("en", null, "Shop/Left (en): The text is missing")]
    public void ABadTextStopsTheBuildWithKeyAndLanguage(string code, string? text, string? fault)
    {
        var languages = TextTables.Codes.ToDictionary(c => c, _ => new Dictionary<string, string> { ["Shop/Left"] = "<b>{0}</b> of {1}" });
        // Neither this unlisted text nor the listed but nowhere written Shop/Unwritten may add a
        // fault; a key counts as missing only when some language has it.
        languages["en"]["Shop/Unlisted"] = "Only in English, with {0}";
        languages[code].Remove("Shop/Left");
        if (text is not null)
            languages[code]["Shop/Left"] = text;

        var faults = new TextTables(languages).Faults(KeyList.Parse(["Shop/Left 2", "Shop/Unwritten"]));
        Assert.That(faults, fault is null ? Is.Empty : Has.One.Items.And.One.StartWith(fault));
    }

    [Test]
    public void ATableHoldsWhatIsWrittenAndItsHashFollowsTheWords()
    {
        var first = Pack("""{ "Shop/Open": "Open", "Shop/Empty": "" }""");
        using (Assert.EnterMultipleScope())
        {
            Assert.That((first.Language, first.Strings.Single()), Is.EqualTo(("en", KeyValuePair.Create("Shop/Open", "Open"))));
            // An empty text is left out of the table, so removing it from the source does not
            // change the hash.
            Assert.That(Pack("""{ "Shop/Open": "Open" }""").Hash, Is.EqualTo(first.Hash));
            // The underscores mark where a space must become non-breaking: inside the guillemets,
            // before the exclamation mark and before the dash. The other spaces stay ordinary.
            Assert.That(Pack("""{ "Shop/Open": "« Ouvert » ! Тут — сад" }""").Strings.Single().Value, Is.EqualTo("«_Ouvert_»_! Тут_— сад".Replace('_', '\u00A0')));
            Assert.That(Pack("""{ "Shop/Open": "Come in" }""").Hash, Is.Not.EqualTo(first.Hash));
            Assert.That(() => Pack("""{ "Shop/Open": "A", "Shop/Open": "B" }"""), Throws.TypeOf<InvalidDataException>().With.Message.Contain("Shop/Open"));
        }

        static PKLanguageLocalization Pack(string english)
        {
            using var content = new ContentFolder(("en.json", english));
            // The words go through real files, and the packed one is read before the temporary
            // folder is disposed of.
            TextTables.Read(Path.Combine(content.Path, "Resources")).Write(KeyList.Parse(["Shop/Open", "Shop/Empty"]), content.Path);
            return PKLanguageLocalization.Parse(File.ReadAllText(Path.Combine(content.Path, "pellkit_localization_en.json")));
        }
    }
}
