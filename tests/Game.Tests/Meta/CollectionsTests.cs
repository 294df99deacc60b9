/*
 * Plays tokens onto a merge board and checks what the album records: which levels count as
 * discovered, how many rewards wait, and what survives a restart. The first class drives the board
 * with text layouts and drags, then reads the album's static members. The second runs with
 * downloadable content and follows the album from unavailable to available; its setup loads the
 * assets before it unlocks the feature.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Velmoran.AssetManagement;
using static Lumora.Merge.TokenType;
using static Lumora.Meta.CollectionsDataManager;

namespace Lumora.Tests;

public class CollectionsTests : BoardTest
{
    /// <summary>
    /// Sorts the levels inside a chain and then the chains, so the order of discovery does not
    /// matter. Levels are joined without a separator: Pie at 5 and then 3 gives Pie:35.
    /// </summary>
    private static string Discovered => string.Join(' ', SpawnedTokens.Select(static chain => $"{chain.Key}:{string.Concat(chain.Value.Order())}").Order());

    [Test]
    public void OnlyFreeTokensAreDiscoveredAndAGeneratorBringsItsPieces()
    {
        // Bracketed tokens are not free and add nothing, so coffee counts for level 2 only. The
        // free machine of level 5 brings all five levels of its chain.
        Open("M5 p5 (c2) [c6] c2", "(a2) [a1]");
        Assert.That(Discovered, Is.EqualTo("CoffeeMachine:12345 CoffeeToGo:2 Pie:5"));
        Drag((4, 0), (2, 0));
        Grid.Spawn(3, 3, TokensConfig.GetConfig(Pie, 3), false);
        Assert.That(Scene.FindAll<RarityFloatingMessage>(), Is.Empty, "locked");

        RestartAndOpen();
        Assert.That(Discovered, Is.EqualTo("CoffeeMachine:12345 CoffeeToGo:23 Pie:35"));
        // Five machine levels and two coffees make 7 drinks, and two pies bring the tokens to 9.
        Assert.That((GetNotificationCount(TokenCollectionType.Drinks), GetTokensNotificationCount(), GetNotificationsCount()), Is.EqualTo((7, 9, 0)));
    }

    [Test]
    public void TakenRewardsLowerTheCountersAndStayTakenThroughAMigration()
    {
        Open("p1 p2 c1");
        Pass(0.1);
        // Only the level 2 pie lowers a counter, from 2 to 1. Purse_Old and Toast were not
        // discovered, and the reward for the whole chain leaves the counters alone.
        OnTokenRewardCollected(Pie, 2);
        OnTokenRewardCollected(Purse_Old, 1);
        OnTokenRewardCollected(Toast, 1);
        OnTokenCollectionRewardCollected(Pie);
        Assert.That(TokensNotifications.Values, Is.EqualTo([1, 1]));

        Restart();
        // The migration joins the album's levels 1 and 2 with the unlocked 2 and 4, and leaves out
        // 5, which was only viewed. Level 2 is already paid, so two rewards remain.
        Saved.UnlockedTokens[Pie].Remove(1);
        Saved.UnlockedTokens[Pie].Add(4);
        Saved.ViewedTokens[Pie].Add(5);
        MigrateUnlockedTokens();
        Assert.That(Discovered, Is.EqualTo("CoffeeToGo:1 Pie:124"));
        Assert.That((GetNotificationCount(TokenCollectionType.Dessert), IsTokenRewardCollected(Pie, 2), IsTokenCollectionRewardCollected(Pie)), Is.EqualTo((2, true, true)));
    }

    [Test]
    public void WhatNobodyCanMakeComesWithTheFirstThingOfItsChainAlsoInOlderAlbums()
    {
        Open("p1");
        // After the restart level 1 has joined the saved level 3, and the saved 7 is gone: one pie
        // and two toasts make 3.
        CollectionsDataManager.Instance.Data.SpawnedTokens.Add(new() { Type = Toast, SpawnedLevels = [3] });
        CollectionsDataManager.Instance.Data.TokensNotifications[TokenCollectionType.Toys] = 7;
        CollectionsDataManager.Instance.Save();
        Restart();
        Assert.That((Discovered, GetTokensNotificationCount()), Is.EqualTo(("Pie:1 Toast:13", 3)), "and nothing is counted that the album does not show");
    }

    [Test]
    public void ATierIsDueWithAllTheRoomsFurnitureInItAndAtOnceWithoutAny()
    {
        var pieces = HouseStorage.GetRenovationTaskIds(Room.Hall);
        foreach (var piece in pieces)
        {
            // Checked before each purchase, so the count may rise only with the last piece.
            Assert.That(GetRoomsNotificationCount(), Is.Zero);
            HouseDataManager.PurchaseRoomFurniture(Room.Hall, piece, 1, default);
        }
        Assert.That((GetNotificationCount(2), GetRoomsNotificationCount()), Is.EqualTo((1, 1)));
        OnRoomRewardCollected(Room.Hall, 2);

        Restart();
        Assert.That(GetRoomsNotificationCount(), Is.Zero);
        // Without furniture there is nothing left to buy in the room, so its three tiers fall due
        // together.
        HouseStorage.TasksPackDataset.Remove(Room.Study);
        Assert.That(GetRoomsNotificationCount(), Is.EqualTo(3));
    }

    [Test]
    public void EveryChainOfTheAlbumAndEveryTierPays()
    {
        var tabs = TokensConfig.Chains.Select(static chain => chain.CollectionType).Where(static tab => tab != TokenCollectionType.None);
        var rewards = tabs.Select(CollectionsConfig.GetReward).Append(CollectionsConfig.SingleTokenReward)
            .Concat(RoomConfigs.Configs.Keys.SelectMany(static room => Enumerable.Range(1, 3).Select(tier => CollectionsConfig.GetReward(room, tier))));
        // The sum is taken before the ?? applies, so a missing reward becomes 0 and fails the
        // check as an empty one does.
        Assert.That(rewards.Select(static reward => reward?.CurrencyAmount + reward?.TokenRewardAmount ?? 0), Has.All.Positive);
    }
}

public class CollectionsContentTests : BoardTest
{
    /// <summary>
    /// Created at the first read of Options and cleared in the teardown, so reads within one test
    /// share it and the next test gets its own.
    /// </summary>
    private TrialContent? _content;

    protected override GameOptions Options => (_content ??= new()).Options();

    private static BackgroundContentDownloader Background => Assets.DownloadManager.BackgroundContentDownloader;

    [SetUp]
    public void Unlock()
    {
        Play(static () => Assets.InitializeAsync(true));
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Collections, forced: true);
    }

    [TearDown]
    public void RemoveContent()
    {
        // The run ends first, while the content it was started with still exists.
        Run.Dispose();
        _content!.Dispose();
        _content = null;
    }

    [Test]
    public void TheAlbumOpensWhenItsIconsHaveComeAndThenNewTokensAreLabelled()
    {
        var source = NotedSource.Install(SourceTrouble.Offline);
        Open("c1 c1 c1 c1");
        Pass(0.5);
        Assert.That((IsAvailable(), GetNotificationsCount(), IsTokenSpawned(CoffeeToGo, 1)), Is.EqualTo((false, 0, true)));
        Assert.That(Background.Locations, Is.Not.Empty);

        // Until the icons have come, nothing asks whether the album is available.
        source.Trouble = SourceTrouble.None;
        var hasCome = false;
        BecameAvailable += () => hasCome = true;
        Background.Download().Forget();
        Play(() => Wait.Until(() => hasCome, Game.Running));
        Assert.That(IsAvailable());
        // The first merge makes a new level 2 and gets a label; the second makes another level 2,
        // already known, and gets none.
        foreach (var (from, labels) in new[] { (0, 1), (2, 0) })
        {
            Drag((from, 0), (from + 1, 0));
            Assert.That(Scene.FindAll<RarityFloatingMessage>().Count(), Is.EqualTo(labels));
            Pass(1.5);
        }
        Assert.That(GetNotificationsCount(), Is.EqualTo(2));
    }

    [Test]
    public void AnIconThatDoesNotExistKeepsItClosedAndIsLoggedOnce()
    {
        // Asks for an icon that is not there. The loop then queries the album on 30 frames, and
        // the failure may still be logged only once.
        CollectionsConfig.Instance.FromJson("""{ "_tokenCategoriesRewards": [{ "CollectionType": "Dessert", "Icon": ["Pie", 99] }] }""");
        for (var frame = 0; frame < 30; frame++)
        {
            Assert.That(IsAvailable(), Is.False);
            Run.Step();
        }
        Assert.That(Run.Errors, Has.Exactly(1).Contains("Pie_99"));
    }
}
