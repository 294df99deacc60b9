/*
 * Checks the saved state of the wardrobe: what taking, buying, viewing and wearing a look changes,
 * and what of it outlives a restart. The tests call the static managers directly, with no page
 * open, over a small content folder that describes two categories in JSON. Where a test calls
 * Restart, its later checks read what was saved and loaded again.
 */
using Lumora.Data;
using Lumora.Heroine;
using Lumora.Online;
using static Lumora.Heroine.SkinCategory;
using static Lumora.Heroine.SkinDataManager;

namespace Lumora.Tests;

public class SkinDataTests : GameTest
{
    /// <summary>
    /// Bun pays 20 likes, Bob is locked up to level 3, and Long and Blouse are the defaults. The
    /// keys of the configs match the _skin of the items, and the tests name looks by that id, not
    /// by path.
    /// </summary>
    private readonly ContentFolder _looks = new(
        ("Settings/SkinStorage.json", """{ "_skinStorages": ["Looks/Hair", "Looks/Suit"] }"""),
        ("Looks/Hair.json", """{ "_category": "Hair", "_items": ["Looks/Long", "Looks/Bun", "Looks/Bob"], "_defaultItem": "Looks/Long" }"""),
        ("Looks/Suit.json", """{ "_category": "Suit", "_items": ["Looks/Blouse"], "_defaultItem": "Looks/Blouse" }"""),
        Item("Long"), Item("Bun"), Item("Bob"), Item("Blouse"),
        ("Settings/SkinConfigs.json", """
            { "_configs": { "_dictionary": [
              ["Long", { "_category": "Hair" }],
              ["Bun", { "_category": "Hair", "_canBePurchased": true, "_likesReward": 20 }],
              ["Bob", { "_category": "Hair", "_canBePurchased": true, "_progressionLock": { "_hasLevelLock": true, "_levelLock": 3 } }],
              ["Blouse", { "_category": "Suit" }]
            ] } }
            """));

    protected override GameOptions Options => _looks.Options;

    /// <summary>
    /// NUnit shares one fixture instance among its tests by default, so the folder has to stay
    /// until the last of them is over.
    /// </summary>
    [OneTimeTearDown]
    public void RemoveLooks() => _looks.Dispose();

    [Test]
    public void TakingALookIsAnnouncedOnceAndBuyingItEveryTime()
    {
        List<SourceType> heard = [];
        Purchased += (_, _, source) => heard.Add(source);
        // Round one is heard as Ads, then IAP. In round two Bun is already owned, so only the
        // purchase is heard, and the likes stay at 20 instead of reaching 40.
        for (var i = 0; i < 2; i++)
        {
            PlayerDataManager.AddLikes(SkinManager.SkinData(Hair, "Bun")!);
            UseSkin(Hair, "Bun", SourceType.Ads, useSkin: false);
            Purchase(Hair, "Bun", SourceType.IAP);
        }
        Assert.That((PlayerDataManager.Likes, IsSkinSelected(Hair, "Bun")), Is.EqualTo((20, false)));
        UseSkin(Hair, "Bob", source: null);
        Assert.That(heard, Is.EqualTo([SourceType.Ads, SourceType.IAP, SourceType.IAP]));
    }

    [Test]
    public void ACategoryIsNewWhileALookOnOfferIsUnseen()
    {
        Assert.That(HasNew(Hair), Is.False);
        Unlock(Hair, "Bun");
        Assert.That(HasNew(Hair));
        SkinViewed(Hair, "Bun");
        Assert.That(HasNew(Hair), Is.False);

        PlayerDataManager.SetLevel(3);
        LevelManager.OnClaimRewards();
        // This call leaves Bob new, before the restart and after it; it takes MarkAsViewed to
        // clear the category.
        SkinViewedNoUpdates(Hair, "Bob");
        Assert.That(HasNew(Hair));
        Restart();
        Assert.That((HasNew(Hair), IsSkinNew(Hair, "Bob")), Is.EqualTo((true, true)));
        MarkAsViewed(Hair);
        Assert.That(HasNew(Hair), Is.False);
    }

    [Test]
    public void TheLookIsBuiltFromWhatIsWornAndEachCategoryHasItsFile()
    {
        var before = Files.Keys.ToArray();
        UseSkin(Hair, "Bun", source: null);
        Assert.That(Files.Keys.Except(before), Is.EqualTo([EncryptionUtilities.GetMD5Hash("SkinCategoryData_Hair")]));
        Assert.That(CloudDataManager.Instances.Keys.Count(key => key.StartsWith("SkinCategoryData_")), Is.EqualTo(7));
        Assert.That(GetCurrentSkinBuilder().GetSkin(Suit), Is.Null);

        // The folder has no such look, so after the restart Suit falls back to its _defaultItem.
        UseSkin(Suit, "Withdrawn", source: null);
        Restart();
        var look = GetCurrentSkinBuilder();
        Assert.That((look.GetSkin(Hair), look.GetSkin(Suit)), Is.EqualTo(("Bun", "Blouse")));
    }

    [Test]
    public void CategoriesOfAnOldSaveMoveIntoTheirOwnFiles()
    {
        Storage.SaveData(new SkinSaveData { SkinCategories = [new() { Category = Suit, SelectedSkin = "Blouse" }] }, SkinDataManager.Instance.RelativeFilePath);
        Migrate();
        Restart();
        Assert.That((IsSkinSelected(Suit, "Blouse"), SkinDataManager.Instance.Data.SkinCategories.Count), Is.EqualTo((true, 0)));
    }

    private static (string, string) Item(string id) => ($"Looks/{id}.json", $$"""{ "$type": "SkeletonSkinItemData", "_skin": "{{id}}" }""");
}
