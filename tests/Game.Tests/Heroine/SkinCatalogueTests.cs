/*
 * Checks the catalogue of looks and the rules around it: prices, categories, replacements,
 * unlocking, sets and the text form of a look. Most tests overwrite a settings object with a few
 * lines of JSON and then ask the managers or items for the outcome. What an item has looked up
 * once it keeps, so in places the order of overwriting, restarting and reading matters. The
 * settings start anew with each test's game, so a change does not reach the next test.
 */
using Lumora.Data;
using Lumora.Heroine;
using Lumora.Online;
using static Lumora.Heroine.SkinCategory;

namespace Lumora.Tests;

public class SkinCatalogueTests : LookTest
{
    [Test]
    public void EveryShippedPartIsPricedFiledAndPictured()
    {
        foreach (var storage in SkinStorage.SkinStorages)
            foreach (var item in storage.Items)
            {
                // An item without settings gives null here, and fails under its own id like one
                // filed in the wrong category.
                Assert.That(SkinConfigs.GetConfig(item.Skin)?.Category, Is.EqualTo(storage.Category), item.Skin);
                Assert.That(item.Skin, Is.EqualTo(SkinManager.GetId(storage.Category, item.Name)));
                // Either free, or paid in bucks with a price above zero and no video.
                Assert.That(item.ShopConfig is { IsFree: true } or { Price: > 0, IsAd: false, Currency: Currency.Bucks }, item.Skin);
                // Only skins need a picture of their own in the icon storage.
                if (item is SkeletonSkinItemData)
                    Assert.That(SkinStorage.SkinIconStorage.GetAssetReference(new(SkinManager.GetIconName(item.Category, item.Skin))), Is.Not.Null, item.Skin);
            }
        // An outfit that no suit type lists fails here, and so does one that two types list.
        Assert.That(Enum.GetValues<SuitType>().SelectMany(SkinManager.GetSuits), Is.EquivalentTo(Suit.Storage()!.Items));
        // A set that is not found falls back to the default item of each category.
        Assert.That(SkinManager.SetData("no such set").Items, Is.EquivalentTo(Enum.GetValues<SkinCategory>().Select(category => category.Storage()!.DefaultItem)));
    }

    [Test]
    public void ANewPlayerOwnsTheDefaultSetAndGetsItBackWhenHerOutfitIsLost()
    {
        Assert.That(SkinManager.SetData("Default").IsPurchased);
        SkinDataManager.UseSkin(Suit, "Costumes/Duck", source: null);
        Run.Step();
        Restart();
        SkinManager.Init();
        Assert.That((Current.GetSkin(Suit), Current.GetColor(SkinTone)), Is.EqualTo(("Costumes/Duck", Item("Peach").Config.Color)));

        // Only the save of the outfits is lost, so only that category falls back to its default.
        Files.Remove(SkinDataManager.GetSkinsDataManager(Suit).RelativeFilePath);
        Restart();
        SkinManager.Init();
        Assert.That(Current.GetSkin(Suit), Is.EqualTo("Costumes/Blouse"));
    }

    [Test]
    public void AReplacedPartIsItsReplacementAndNotForSale()
    {
        // After a restart no item has looked up its replacement yet.
        Restart();
        // Bun is replaced by an outfit, a part of another category, and Bob by an id that does not
        // exist.
        Json.Overwrite(SkinReplacementConfig.Instance, """{ "_replacements": { "_dictionary": [["Head/Hairstyles/Bun", "Costumes/Polka"], ["Head/Hairstyles/Bob", "Gone"]] } }""");
        var (bun, bob) = (Item("Bun"), Item("Bob"));
        // Id, category and price all come from Polka, but Bun itself can no longer be bought.
        Assert.That((bun.Skin, bun.Category, bun.ShopConfig.Price, bun.CanBePurchased), Is.EqualTo(("Costumes/Polka", Suit, Item("Polka").ShopConfig.Price, false)));
        // The hair storage finds Bun under the new id. For its SearchId it gives the default,
        // Long, whereas the search through all storages below finds Bun.
        Assert.That((Hair.Storage()!.FindItem("Costumes/Polka"), Hair.Storage()!.FindItem(bun.SearchId)), Is.EqualTo((bun, Item("Long"))));
        Assert.That((SkinStorage.FindSkin(bun.SearchId), SkinStorage.FindSkin("Gone")), Is.EqualTo((bun, (BaseSkinItemData?)null)));

        // Reading the id once makes the item remember its replacement, so emptying the table
        // afterwards changes nothing.
        _ = bob.Skin;
        Json.Overwrite(SkinReplacementConfig.Instance, """{ "_replacements": { "_dictionary": [] } }""");
        Assert.That((bun.Skin, bob.Skin), Is.EqualTo(("Costumes/Polka", "Gone")));
    }

    [Test]
    public void APartWithoutSettingsIsLockedAndKeepsItsCategory()
    {
        Json.Overwrite(SkinConfigs.Instance, """{ "_configs": { "_dictionary": [] } }""");
        SkinManager.Init();
        var coral = Item("Coral");
        // The category still comes out as Lips without any settings, so it cannot depend on them.
        // The part is not for sale, and no level opens it.
        Assert.That((coral.Category, coral.CanBePurchased, coral.ProgressionLock.HasLevelLock), Is.EqualTo((Lips, false, false)));
    }

    [Test]
    public void ASetCostsAStoryWhatIsNotOwnedYet()
    {
        var set = new SkinSetData();
        // An empty set has nothing left to buy: it counts as purchased and costs 0.
        Assert.That((set.IsPurchased, set.EpisodePrice, set.EpisodeCurrency, set.IsEpisodeAd), Is.EqualTo((true, 0, Currency.Unknown, true)));
        Json.Overwrite(set, """{ "_items": ["Looks/Suit/Tennis", "Looks/Suit/Referee"] }""");
        // Both outfits are missing, which makes 150. Once Referee is owned, 50 remains for Tennis,
        // so the set sinks by the 100 for Referee.
        Assert.That((set.EpisodePrice, set.EpisodeCurrency, set.IsEpisodeFree), Is.EqualTo((150, Currency.Bucks, false)));
        SkinDataManager.Purchase(Suit, "Costumes/Referee", SourceType.Ads);
        Assert.That((set.EpisodePrice, set.IsPurchased), Is.EqualTo((50, false)));
        // This setting makes the set free for a story although Tennis is still not owned.
        Json.Overwrite(ConstantsConfig.Instance, """{ "_enableFreeSkinChoices": true }""");
        Assert.That(set.IsEpisodeFree);
    }

    /// <summary>
    /// Polka opens at level 7, or earlier if the save says so. Duck stays locked even at level 30,
    /// and an id without settings counts as unlocked.
    /// </summary>
    [TestCase("Costumes/Polka", 6, false, ExpectedResult = false)]
    [TestCase("Costumes/Polka", 7, false, ExpectedResult = true)]
    [TestCase("Costumes/Polka", 1, true, ExpectedResult = true)]
    [TestCase("Costumes/Duck", 30, false, ExpectedResult = false)]
    [TestCase("Unknown", 1, false, ExpectedResult = true)]
    public bool APartIsUnlockedByLevelOrByTheSave(string id, int level, bool isSaved)
    {
        PlayerDataManager.SetLevel(level);
        if (isSaved)
            SkinDataManager.Unlock(Suit, id);
        return SkinManager.IsSkinUnlocked(Suit, id);
    }

    [Test]
    public void TheFirstListOrEntryCounts()
    {
        // Tennis is now in the party list as well, but still counts as Sport.
        Json.Overwrite(SkinStorage.WardrobeConfig, """{ "_partyItems": ["Looks/Suit/Tennis"] }""");
        Assert.That(((string[])["Costumes/Tennis", "Costumes/Polka"]).Select(SkinStorage.WardrobeConfig.GetSuitCategory), Is.EqualTo([SuitType.Sport, SuitType.Casual]));

        Json.Overwrite(ChoicesReplacementConfig.Instance, """
            { "_restrictedChoices": { "_dictionary": [["A", [{ "_stageIndex": 1, "_choices": [2] }, { "_stageIndex": 1, "_choices": [0] }]]] } }
            """);
        (string Episode, int Stage, int Choice)[] asked = [("A", 1, 2), ("A", 1, 0), ("A", 0, 2), ("B", 1, 2)];
        // Stage 1 has two entries and only the first is read, so choice 2 is restricted and choice
        // 0 is not. Another stage or episode has no entry and restricts nothing.
        Assert.That(asked.Select(a => ChoicesReplacementConfig.IsChoiceRestricted(a.Episode, a.Stage, a.Choice)), Is.EqualTo([true, false, false, false]));
    }

    [Test]
    public void TheNextPartToUnlockIsAnOutfitOnceAllHairIsOwned()
    {
        var first = UnlockSkinManager.NextSkinToUnlock!;
        UnlockSkinManager.AddProgress();
        SkinDataManager.Purchase(Hair.Storage()!.Items, SourceType.Ads);
        // Owning all hair does not exchange the part already in progress: it stays, with its third
        // of the way.
        Assert.That((first.Category, UnlockSkinManager.NextSkinToUnlock, UnlockSkinManager.Progression), Is.EqualTo((Hair, first, 0.3333f)));
        // Only claiming moves on. With no hair left the next part is an outfit, and progress
        // starts from 0.
        UnlockSkinManager.Claimed();
        Assert.That((UnlockSkinManager.NextSkinToUnlock!.Category, UnlockSkinManager.Progression), Is.EqualTo((Suit, 0f)));
    }

    /// <summary>
    /// Each broken text, from an empty one to a list cut short, has to give null and exactly one
    /// reported error instead of an exception.
    /// </summary>
    [Test]
    public void ALookAsText([Values("", "null", "[1]", "{ \"Items\": null }", "{ \"Items\": [null] }", "{ \"Items\": [")] string broken)
    {
        const string Text = """{"Items":[{"Category":5,"Id":"Costumes/Duck"}]}""";
        Assert.That(NolaSkinJson.FromJson(Text)!.ToJson(), Is.EqualTo(Text));
        Assert.That((NolaSkinJson.FromJson(broken), Run.Errors.Count()), Is.EqualTo(((NolaSkinJson?)null, 1)));
    }
}
