/*
 * Checks entries, the assets that hold them and text arrays, mostly on data built in the test.
 * NewEntry gives an entry a fresh Guid, and Register puts entries into an asset, registers it and
 * then runs TextLocalization.RuntimeInitialization. The static calls on Asset take no asset and
 * act on the registered one, so Register has to come first. The last test makes the same two calls
 * itself, on an asset read from a file.
 */
using Lumora.Localization;
using static Lumora.Localization.SystemLanguage;

namespace Lumora.Tests;

public class EntriesTests : LanguageTest
{
    private sealed class Greetings : TextArray;

    /// <summary>
    /// Null means the text has no usable parameter list, while an empty string means it has no
    /// parameters. Parameters come out by index, and a bare slot gets the type object and the name
    /// param_N. If a slot is repeated, the last annotated use wins, so {0} {0:a:int}
    /// {0:b:string:extra} gives string b, but a later bare {0} erases nothing. Indexes must run
    /// from 0 without a gap, hence null for {0} {2}.
    /// </summary>
    [TestCase("Hello", "")]
    [TestCase("{1} of {0}", "[0] object param_0, [1] object param_1")]
    [TestCase("{0:count:int} {0}", "[0] int count")]
    [TestCase("{0} {0:a:int} {0:b:string:extra}", "[0] string b")]
    [TestCase("{0:count} {1::int}", "[0] object count, [1] int param_1")]
    [TestCase("{0} {2}", null)]
    [TestCase("{1}", null)]
    [TestCase("{256}", null)]
    [TestCase("{0", null)]
    public void ATextTellsItsParameters(string text, string? described) =>
        Assert.That(new TextEntry(English_en, text).Parameters is { } found ? string.Join(", ", found.AsEnumerable()) : null, Is.EqualTo(described));

    [Test]
    public void AnEntryKnowsWhetherItDiffersFromWhatWasAccepted()
    {
        var entry = NewEntry("Shop/Open", (English_en, "Open"), (German_de, ""));
        Assert.That(entry.Changed);
        entry.Changed = false;
        // Changed compares with the text accepted when it was set to false, so going back to
        // "Open" clears it again.
        Assert.That(new[] { "Open", "Come in", "Open" }.Select(ChangedBy), Is.EqualTo([false, true, false]));

        // The indexer only replaces languages the entry already has: French is dropped, while
        // German, present with an empty text, takes "Offen" below.
        entry[French_fr] = new(French_fr, "Ouvert");
        Assert.That(entry.NotEmptyLanguages, Is.EqualTo([English_en]));
        entry[German_de] = new(German_de, "Offen");
        entry.Remove(English_en);
        Assert.That(entry.Texts.Select(t => t.Value), Is.EqualTo(["Offen"]));

        bool ChangedBy(string text)
        {
            entry.SetTexts(new() { [English_en] = text });
            return entry.Changed;
        }
    }

    /// <summary>
    /// The target index counts in the list left after the moved entries are taken out: without A
    /// and B, position 3 of CDE is its end. Index 9 does not exist and is skipped, 40 lands at the
    /// end, and -1 leaves E last instead of bringing it to the front.
    /// </summary>
    [TestCase(new[] { 0, 1 }, 3, "CDEAB")]
    [TestCase(new[] { 1, 3, 9 }, 0, "BDACE")]
    [TestCase(new[] { 0 }, 40, "BCDEA")]
    [TestCase(new[] { 4 }, -1, "ABCDE")]
    public void EntriesMoveTogether(int[] indexes, int to, string order)
    {
        var asset = Register([.. "ABCDE".Select(letter => NewEntry($"{letter}"))]);
        Asset.SetEntriesIndexes([.. indexes], to);
        Assert.That(string.Concat(asset.Entries.Select(e => e.Key)), Is.EqualTo(order));
    }

    [Test]
    public void NewEntriesGetTheAssetsLanguagesAndTheListNeverStaysEmpty()
    {
        var asset = Register();
        var first = asset.AddEntry("Shop/A", "Open", -1);
        asset.AddLanguage(German_de);
        // The initialisers run in order, so B goes in before A and the keyless entry, with an
        // index past the end, goes last. The array therefore lists the expected order.
        Entry[] added = [asset.AddEntry("Shop/B", "", 0), first, asset.AddEntry(null, "", 9)];
        using (Assert.EnterMultipleScope())
        {
            Assert.That(asset.Entries, Is.EqualTo(added));
            Assert.That(added.Select(e => e.Languages), Has.All.EqualTo(new[] { Russian_ru, English_en, German_de }));
            // The text passed to AddEntry goes to English only. German was added after this entry
            // was made, so AddLanguage has to extend existing entries too.
            Assert.That(first.Texts.Select(t => t.Value), Is.EqualTo(["", "Open", ""]));
            Assert.That((asset.GetEntry(first.Id), asset.GetEntry("Shop/A"), asset.GetEntry("shop/a")), Is.EqualTo((first, first, (Entry?)null)));
        }

        // The first entry is removed twice. Removing the last real entry puts a default one in its
        // place, and the second attempt on the first entry then logs the single error expected
        // below.
        foreach (var entry in added.Append(first))
            Asset.Remove(entry);
        Assert.That(asset.Entries.Select(e => e.Key), Is.EqualTo([Asset.DefaultName]));
        Assert.That(Run.Errors, Is.EqualTo(["Attempt to remove the element which is not in the list"]));
    }

    [Test]
    public void OnlyListingOneGroupIgnoresLetterCase()
    {
        var asset = new Asset { Entries = [new() { GroupName = "Shop" }, new() { GroupName = "shop", Filter = Localization.Filter.Enum }, new() { GroupName = "" }, new() { GroupName = "Shop" }] };
        using (Assert.EnterMultipleScope())
        {
            // Groups that differ in case stay apart here and the empty name is left out.
            // GroupEntry below merges them, giving 2 + 1 = 3 entries.
            Assert.That(asset.Groups, Is.EqualTo(["Shop", "shop"]));
            Assert.That(asset.GroupsDictionary.Select(g => g.Value.Count), Is.EqualTo([2, 1]));
            Assert.That(asset.GroupsEntryDictionary.Keys, Is.EqualTo(["shop"]));
            Assert.That(asset.GroupEntry("SHOP"), Has.Count.EqualTo(3));
        }
    }

    [Test]
    public void AnArrayGivesEachTextOnceARoundInANewOrder()
    {
        var asset = Register([.. "ABCDE".Select(letter => NewEntry($"Hello/{letter}", (English_en, $"{letter}")))]);
        var greetings = new Greetings { Array = [.. asset.Entries.Select(e => e.Id)] };
        greetings.CashIndexes();
        // ToArray fixes the draws, since enumerating the query again would draw new keys. Fifteen
        // draws from five keys make three rounds.
        var rounds = Enumerable.Range(0, 15).Select(_ => greetings.RandomNextKey).Chunk(5).ToArray();
        using (Assert.EnterMultipleScope())
        {
            // A round must hold the same keys as the array in whatever order, so no key repeats
            // before the others have had their turn.
            Assert.That(rounds, Has.All.EquivalentTo(greetings.Array));
            Assert.That(rounds.DistinctBy(round => string.Join(' ', round)).Count(), Is.GreaterThan(1));
            Assert.That(greetings.RandomCurrentKey, Is.EqualTo(rounds[^1][^1]));
            Assert.That(string.Concat(greetings.GetGroupValue), Is.EqualTo("ABCDE"));
        }
    }

    [Test]
    public void AnAssetIsReadFromItsFileWithWrittenEntriesAndThoseOfAKey()
    {
        var asset = Resources.Load<Asset>("Trials/Languages/Asset")!;
        asset.Register();
        TextLocalization.RuntimeInitialization();
        // Both entries get the values 2 and 5, and the one without slots ignores them.
        Assert.That(asset.Entries.Select(e => e.GetValue(German_de, 2, 5)), Is.EqualTo(["2 Tassen von 5", "Play"]));
        Assert.That(asset.Entries[1], Is.SameAs(Resources.Load<Entry>(Keys.Common.Play)));
    }
}
