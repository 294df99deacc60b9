/*
 * Checks the texts the game ships with, and the checker that does it. TextCheck.Shipped gives the
 * listed keys, each with its number of values, and the tables of words by language code. The first
 * two tests run the checker over content and source files, and the third tries its rules on a
 * small made-up set of texts. The others compare the tables with each other, with a font, and with
 * the Keys and Texts classes. Most collect the offenders and expect none, so that a failure names
 * them.
 */
using System.Reflection;
using Lumora.Localization;
using Lumora.TextPacking;
using SkiaSharp;

namespace Lumora.Tests;

public class ShippedTextsTests
{
    [Test]
    public void WhatTheContentShowsIsWrittenInEveryLanguage()
    {
        var check = TextCheck.Shipped();
        // The checker's rules depend on the folder, so it gets the path relative to the content
        // folder with forward slashes on any system. The tables under Resources/Texts are the
        // words themselves and are left out.
        var faults = Directory.EnumerateFiles(TextCheck.ContentFolder, "*", SearchOption.AllDirectories)
            .Select(path => (Path: path, Name: Path.GetRelativePath(TextCheck.ContentFolder, path).Replace('\\', '/')))
            .Where(file => Path.GetExtension(file.Name) is ".json" or ".dialogue" && !file.Name.StartsWith("Resources/Texts/"))
            .SelectMany(file => check.Faults(file.Name, File.ReadAllText(file.Path))).ToArray();
        Assert.That(faults is [], string.Join('\n', faults));
    }

    [Test]
    public void WhatTheCodeAsksForIsWrittenInEveryLanguage()
    {
        var check = TextCheck.Shipped();
        // The source folder is found from the content folder, so the two must keep their places
        // relative to each other.
        var faults = Directory.EnumerateFiles(Path.Combine(TextCheck.ContentFolder, "../src/Game"), "*.cs", SearchOption.AllDirectories)
            .Where(path => !path.EndsWith(".g.cs"))
            .SelectMany(path => check.Faults(Path.GetFileName(path), File.ReadAllText(path))).ToArray();
        Assert.That(faults is [], string.Join('\n', faults));
    }

    /// <summary>
    /// A fault needs a key that is unknown, empty or English only, or fixed words in _text. Words
    /// under Resources/Toolkit, texts starting with # and an _entry's own _text pass. In _keys,
    /// Icons/gem passes although it is not listed. In a dialogue the key stands after the speaker's
    /// name.
    /// </summary>
    [TestCase("Stall.cs", "_label.Value = Texts.Shop.Sale.ToUpper() + Texts.Shop.Open;", "Shop/Sale is English only")]
    [TestCase("Remote/A.template.json", """{ "_entry": "Shop/Open", "_text": "<q=Gems> x2\n", "_prefix": "Lumora " }""", null)]
    [TestCase("Remote/A.template.json", """{ "_entry": "Shop/Opne" }""", "There is no key Shop/Opne")]
    [TestCase("Remote/A.template.json", """{ "_entry": "Shop/Sale" }""", "Shop/Sale is English only")]
    [TestCase("Remote/A.template.json", """{ "_text": "Open" }""", "\"Open\" stays the same in every language")]
    [TestCase("Remote/A.template.json", """{ "_text": "#Label" }""", null)]
    [TestCase("Resources/Toolkit/A.template.json", """{ "_text": "Button" }""", null)]
    [TestCase("Resources/Tips.json", """{ "_keys": ["Shop/Open", "Shop/Empty", "Icons/gem"] }""", "Shop/Empty has no text")]
    [TestCase("Remote/Chat.dialogue", "Zudo: Shop/Sale", "Shop/Sale is English only")]
    public void TheCheckNamesWhatSomebodyCouldNotRead(string file, string written, string? fault)
    {
        // The lambda makes a new dictionary for each code, so Shop/Sale, added next, exists in
        // English alone.
        var languages = TextTables.Codes.ToDictionary(code => code, _ => new Dictionary<string, string> { ["Shop/Open"] = "Open" });
        languages["en"]["Shop/Sale"] = "Sale";
        var check = new TextCheck(KeyList.Parse(["Shop/Open", "Shop/Sale", "Shop/Empty"]), new(languages));
        // The whole list is compared, so a second fault in the same file fails the case too.
        Assert.That(check.Faults(file, written), Is.EqualTo(fault is null ? Array.Empty<string>() : [$"{file}: {fault}"]));
    }

    [TestCase("Popup/BattlePass/GoldenTicket", "Store/GoldTicket")]
    [TestCase("Popup/SeasonStart/Label", "Popup/Flow/BattlePass")]
    [TestCase("Popup/ChampionsCupEventSeasonStartPopup/Header1", "Popup/Flow/ChampionsCupTitle")]
    [TestCase("Popup/ButterflyEventStartPopup/Header", "Notification/ButterflyEventStartTitle")]
    [TestCase("Popup/Settings/Support", "Common/Support")]
    public void OneThingHasOneNameOnAllScreens(string key, string other)
    {
        var tables = TextCheck.Shipped().Tables;
        // What remains are the codes of the languages where the two names differ.
        Assert.That(TextTables.Codes.Where(code => tables[code][key] != tables[code][other]), Is.Empty);
    }

    [Test]
    public void NolaCanWriteTheNamesInHerAlbum()
    {
        using var hand = new SKFont(SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "Fonts", "NolaHand.ttf")));
        var tables = TextCheck.Shipped().Tables;
        var names = TextTables.Codes.SelectMany(code => tables[code])
            .Where(static text => text.Key is Keys.Popup.Collections.Completed || text.Key.Split('/') is ["Token" or "Home", _]);
        Assert.That(names.Where(name => !hand.ContainsGlyphs(name.Value)), Is.Empty);
    }

    [Test]
    public void EveryScreenTextIsWrittenAndUsesAllItsValues()
    {
        // These texts get an event's id as their value, which no player should read.
        string[] ignoring = [Keys.AdditionalGridEvent.RewardsDesctiption, Keys.CurrencyFarmingEvent.Description];
        var check = TextCheck.Shipped();
        var wrong = check.Listed.Where(key => !key.Key.StartsWith("Token/") && !key.Key.StartsWith("Dialogues/"))
            .Where(key => ParameterFormatter.GetParameters(check.Tables["en"].GetValueOrDefault(key.Key))?.Length != (ignoring.Contains(key.Key) ? 0 : key.Value));
        Assert.That(wrong, Is.Empty);
    }

    [Test]
    public void EveryKeyHasItsConstantAndItsAccessor()
    {
        const BindingFlags Own = BindingFlags.Public | BindingFlags.Static;
        var (groups, listed) = (Below(typeof(Texts)).ToArray(), TextCheck.Shipped().Listed);
        // Property getters are static methods too; IsSpecialName keeps them out of the count.
        var methods = groups.SelectMany(g => g.GetMethods(Own)).Where(m => !m.IsSpecialName).CountBy(m => m.GetParameters().Length);
        using (Assert.EnterMultipleScope())
        {
            Assert.That(Below(typeof(Keys)).SelectMany(g => g.GetFields()).Select(f => (string)f.GetValue(null)!).Order(StringComparer.Ordinal), Is.EqualTo(listed.Keys));
            // A key without values becomes a property, and a key with values becomes a method with
            // that many parameters.
            Assert.That(groups.Sum(g => g.GetProperties(Own).Length), Is.EqualTo(listed.Values.Count(values => values == 0)));
            Assert.That(methods, Is.EquivalentTo(listed.Values.Where(values => values > 0).CountBy(values => values)));
            // A small first letter is raised in the identifier, a repeated last part folds into
            // one name, and ToolTip and Tooltip stay separate groups. The constants keep the key
            // as written.
            Assert.That(new[] { Keys.Common.Lvl, Keys.Popup.RewardCalendar, Keys.ToolTip.MaxLevel, Keys.Tooltip.DustBubble },
                Is.EqualTo(["Common/lvl", "Popup/RewardCalendar/RewardCalendar", "ToolTip/MaxLevel", "Tooltip/DustBubble"]));
        }

        // GetNestedTypes returns only direct children, so the method calls itself for each. The
        // outermost type is not included.
        static IEnumerable<Type> Below(Type type) => type.GetNestedTypes().SelectMany(t => Below(t).Prepend(t));
    }
}
