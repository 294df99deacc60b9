/*
 * Plays the collections album through its own popup and checks what each reward pays and that it
 * pays once. The reward tests seed the save with Begin, and with Furnish where rooms matter, then
 * open CollectionsPopup, tap, and compare the player's energy and gems with amounts read earlier.
 * Find asks the popup for the next uncollected token, so the tests follow the album's own order
 * instead of prescribing it. The second fixture starts at the splash screen with trial content and
 * decides whether pictures can be downloaded.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using static Lumora.Meta.CollectionsDataManager;

namespace Lumora.Tests;

public sealed class AlbumTests : PopupTest
{
    private static int Energy => PlayerDataManager.GetQuantity(Currency.Energy);
    private static int Gems => PlayerDataManager.Gems;

    [Test]
    public void EveryTapPaysAtOnceAndTheLastFindTogetherWithItsChain() => Run.Play(async () =>
    {
        // Ten finds: levels 1 to 8 of Pie and 1 to 2 of CoffeeToGo. At 2 energy each they make the
        // 20 expected below, and the completed Pie chain adds 5 gems.
        await Begin((TokenType.Pie, 8), (TokenType.CoffeeToGo, 2));
        var (album, energy, gems) = (await Open<CollectionsPopup>(), Energy, Gems);
        await Tap(album.GetButtonWithNotification(ignoreCurrent: true)!);
        await Rest(3);
        for (var taps = 1; GetNotificationCount(TokenCollectionType.Drinks) > 0; taps++)
        {
            // Energy is compared straight after the tap, with no wait between, so a reward booked
            // only when its animation ends would fail here.
            await Tap(Find(album)!);
            Assert.That(Energy, Is.EqualTo(energy + taps * 2));
        }

        // The tab is empty, and the next one has opened by itself.
        await Wait.Until(() => Find(album) is { Type: TokenType.Pie }, Game.Running);
        for (var taps = 0; taps < 8; taps++)
            await Tap(Find(album)!);
        Assert.That((Energy - energy, Gems - gems, IsTokenCollectionRewardCollected(TokenType.Pie)), Is.EqualTo((20, 5, true)), "Nothing has waited for a flight");

        await Rest(4);
        album.Close();
        await Gone();
        Assert.That((MainTopBar.EnergyBar.IsShowed, GetNotificationsCount(), Gems - gems), Is.EqualTo((false, 0, 5)));
        // Opening the album again must not pay a second time, so the totals are compared with the
        // same 20 and 5.
        await Open<CollectionsPopup>();
        await Rest(4);
        Assert.That((Energy - energy, Gems - gems), Is.EqualTo((20, 5)));
    });

    [Test]
    public void FullRoomsArePaidOneAfterTheOtherWhateverIsTapped() => Run.Play(async () =>
    {
        await Begin();
        foreach (var room in (Room[])[Room.Hall, Room.Kitchen, Room.Study, Room.Rooftop])
            Furnish(room, tier: 2);
        Furnish(Room.Hall, tier: 3);
        // Gems are read before the popup opens, because full rooms start paying without a tap.
        // Tuple elements are evaluated from left to right, so the order matters.
        var (gems, album) = (Gems, await Open<CollectionsPopup>());
        var tabs = album.GetBelow<CollectionCategoryButton>()!.TabButtons;
        Assert.That(tabs.Select(static tab => tab.IsSelected), Is.EqualTo((bool[])[false, true, false]), "The first that pays");
        // While rooms pay, a Blocker must cover the scene and neither tap may disturb the
        // payments. That tabs[2] ends up selected shows that the taps on tabs[0] had no later
        // effect either.
        while (GetNotificationCount(2) > 0)
        {
            Assert.That(Scene.FindFirst<Blocker>(), Is.Not.Null);
            await Tap(tabs[0]);
            await Tap(album.AllBelow<RoomCollectionView>(inactive: false)[0]);
        }
        Assert.That(Gems - gems, Is.EqualTo(6 + 12 + 21 + 24));
        await Wait.Until(() => tabs[2].IsSelected && GetRoomsNotificationCount() == 0, Game.Running);
        await Rest(4);
        Assert.That((SceneIsFree, tabs[2].IsSelected), Is.EqualTo((true, true)));
        // The tap that was held back during the payments must work now that the Blocker is gone.
        await Tap(tabs[0]);
        Assert.That(tabs[0].IsSelected);
    });

    [Test]
    public void ClosedWhileARoomPaysItHasPaidOnceAndTheScreenIsFree() => Run.Play(async () =>
    {
        await Begin();
        Furnish(Room.Hall, tier: 1);
        var (gems, album) = (Gems, await Open<CollectionsPopup>());
        await Wait.Until(static () => IsRoomRewardCollected(Room.Hall, 1), Game.Running);
        // The popup closes as soon as the claim is recorded. The 4 gems must then have arrived
        // once, and no Blocker may stay behind.
        album.Close();
        await Gone();
        await Rest();
        Assert.That((Gems - gems, SceneIsFree), Is.EqualTo((4, true)));
        // Without its record the room stands as if it had got more furniture since.
        HouseDataManager.GetRoomDataManager(Room.Hall).ResetAndSave();
        album = await Open<CollectionsPopup>();
        await Rest(3);
        // The claim outlives the reset of the room's data: the gain stays at 4 gems and one card
        // still shows a completed bar.
        Assert.That((Gems - gems, album.AllBelow<RoomCollectionView>(inactive: false).Count(static card => card.ProgressBar.IsCompleted)), Is.EqualTo((4, 1)));
    });

    [Test]
    public void MoreTabsThanThereIsRoomForLieInAListThatComesToTheirRewards() => Run.Play(async () =>
    {
        await Begin((TokenType.OutdoorGames, 2));
        var album = await Open<CollectionsPopup>();
        var tab = album.AllBelow<TokensCollectionTab>().Single();
        // The row stays inactive until its collider and Container are set, so the list does not
        // start without them.
        var row = new SceneObject("Row", album.Object, active: false) { Layer = LayerHelper.Popup };
        row.Add<BoxCollider2D>().Size = new(6, 3);
        var list = row.Add<ScrollableHorizontalListView>();
        list.Container = new SceneObject("Container", row).Transform;
        row.SetActive(true);
        tab.With("_buttonsListView", list);

        await Tap(album.GetButtonWithNotification(ignoreCurrent: true)!);
        await Rest();
        // A normalized position of 1 is the far end of the list: the tap on the notification has
        // to scroll there as well as select the tab.
        Assert.That((list.Count, list.ContainerNormalizedPosition, Find(album)?.Type), Is.EqualTo((8, 1f, TokenType.OutdoorGames)), "The last tab of all");
        album.Close();
        await Gone();
        Assert.That(list.Count, Is.Zero);
    });

    [Test]
    public void TheListGoesOnToTheNextFind() => Run.Play(async () =>
    {
        await Begin((TokenType.Purse, 1), (TokenType.Cosmetics, 1));
        var album = await Open<CollectionsPopup>();
        await Tap(album.GetButtonWithNotification(ignoreCurrent: true)!);
        await Rest(3);
        var first = Find(album)!.Type;
        await Tap(Find(album)!);
        await Rest(3);
        // Either type may come first. The comparison ignores order and only demands that the
        // second find is of the other type.
        Assert.That(new[] { first, Find(album)!.Type }, Is.EquivalentTo([TokenType.Purse, TokenType.Cosmetics]));
    });

    // The places of the first and of the last token, and the height of the card.
    [TestCase(5, -5.06f, 0, 5.06f, 0, 5.73f)]
    [TestCase(7, -5.06f, 1.035f, 1.265f, -1.035f, 7.8f)]
    [TestCase(10, -5.06f, 1.035f, 5.06f, -1.035f, 7.8f)]
    [TestCase(3, -2.53f, 0, 2.53f, 0, 5.73f)]
    public void AShortLastRowStandsInTheMiddle(int count, float firstX, float firstY, float lastX, float lastY, float height)
    {
        // A row holds five tokens 2.53 apart, and rows lie 2.07 apart. With 7 tokens the second
        // row has two, centred at -1.265 and 1.265, and the height grows by one row from 5.73 to
        // 7.8.
        var (first, last) = (TokensCollectionView.PlaceOf(0, count), TokensCollectionView.PlaceOf(count - 1, count));
        Assert.That(new[] { first.X, first.Y, last.X, last.Y, TokensCollectionView.HeightFor(count) }, Is.EqualTo(new[] { firstX, firstY, lastX, lastY, height }).Within(1e-3));
    }

    private static bool SceneIsFree => Scene.FindFirst<Blocker>() == null;

    /// <summary>
    /// Replaces whatever the started game had found with exactly the given levels: a count of 2
    /// unlocks levels 1 and 2. The old levels and the album's data are emptied first, and the
    /// migration runs last because it has to see the new levels.
    /// </summary>
    private static async Task Begin(params (TokenType Type, int Levels)[] found)
    {
        await Start();
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Collections, forced: true);
        await Wait.Until(IsAvailable, Game.Running);
        var unlocked = GameService.MainGameContainer.MergeDataManager.UnlockedTokens;
        foreach (var levels in unlocked.Values)
            levels.Clear();
        CollectionsDataManager.Instance.Data = new();
        foreach (var (type, count) in found)
            unlocked[type].UnionWith(Enumerable.Range(1, count));
        MigrateUnlockedTokens();
    }

    /// <summary>
    /// Buys each piece of the room at one tier. Callers count tiers from 1 while the purchase takes
    /// an index from 0, so tier 2 is passed on as 1.
    /// </summary>
    private static void Furnish(Room room, int tier)
    {
        foreach (var piece in HouseStorage.GetRenovationTaskIds(room))
            HouseDataManager.PurchaseRoomFurniture(room, piece, tier - 1, default);
    }

    /// <summary>
    /// Goes from the popup to a category and from there to a tab, the current ones included. The
    /// result is null when nothing is left to collect or when the tab found is not a
    /// TokensTabButton, as callers that wait for it rely on.
    /// </summary>
    private static TokensCollectionItem? Find(CollectionsPopup album) =>
        (album.GetButtonWithNotification(ignoreCurrent: false)?.GetButtonWithNotification(ignoreCurrent: false) as TokensTabButton)?.GetUncollectedReward(checkVisibility: true)?.Object.Get<TokensCollectionItem>();
}

/// <summary>Tests of the album's pictures on a device that has nothing of what can be downloaded.</summary>
public sealed class AlbumPictureTests : PopupTest
{
    private TrialContent _content = null!;

    /// <summary>
    /// The content is created on the first read and then reused, so repeated reads within a test
    /// share one instance.
    /// </summary>
    protected override GameOptions Options => (_content ??= new()).Options() with { FirstScene = SplashScreen.Address };

    /// <summary>
    /// The run is disposed before the content it was started with. Clearing the field makes the
    /// next test create new content, since NUnit keeps one fixture instance for its tests by
    /// default.
    /// </summary>
    [TearDown]
    public void ForgetTheDownloads()
    {
        Run.Dispose();
        _content.Dispose();
        _content = null!;
    }

    [Test]
    public void TheRoomsThatAreOpenAreFetchedForTheirPictures([Values] bool offline) => Run.Play(async () =>
    {
        // The source is offline during the start, so no room can be fetched early. It recovers, if
        // at all, just before the album opens.
        var source = new TrialSource(Addressables.Source) { Trouble = SourceTrouble.Offline };
        Addressables.Source = source;
        await Start();
        HouseDataManager.UnlockRoom(Room.LivingRoom);
        if (!offline)
            source.Trouble = SourceTrouble.None;
        var album = await Open<CollectionsPopup>();
        await Wait.Until(() => Cards().All(static card => Has(card, "Loading") == false), Game.Running);
        // The hall is furnished in both runs, the living room only when its download succeeds.
        // Otherwise it falls back to the icon that a locked room shows.
        Assert.That(Cards().Select(static card => Has(card, "Furnished")).Take(3), Is.EqualTo((bool[])[true, !offline, false]), "hall, living room, and one that is locked");
        Assert.That(Cards().Select(static card => Has(card, "Icon")).Take(3), Is.EqualTo((bool[])[false, offline, true]));

        // OfType also drops placeholders whose view is null.
        IEnumerable<RoomCollectionView> Cards() => album.AllBelow<RoomCollectionViewPlaceholder>().Select(static place => place.View).OfType<RoomCollectionView>();
        static bool Has(RoomCollectionView card, string part) => card.Object.Children.Single(child => child.Name == part).Active;
    });
}
