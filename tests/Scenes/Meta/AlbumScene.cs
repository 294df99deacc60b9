/*
 * Opens the album for a player with many uncollected rewards and checks that they are paid.
 * AlbumTester writes the furniture and tokens into the player's data and opens an empty page,
 * which Play waits for. The room rewards are then collected without a tap, while the token rewards
 * are tapped one after another. The counts of notifications tell how many are still waiting.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Scenes;

/// <summary>The album of a player who has played for long and never opened it.</summary>
public sealed class AlbumScene : TestScene
{
    private static CollectionsPopup Album => BasePopup.Get<CollectionsPopup>()!;

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<EmptyPage>() && !BasePage.OpenInProgress, Game.Running);
        await player.Tap("Do Album");
        await Wait.Until(static () => BasePopup.Top is CollectionsPopup { ViewState: ViewState.Opened }, Game.Running);
        await Wait.Until(static () => CollectionsDataManager.GetRoomsNotificationCount() == 0, Game.Running);
        // AlbumTester sets the gems to zero, so the balance is exactly the two rewards together.
        Expect(PlayerDataManager.Gems == 4 + 6, "both styles of the hall have paid");

        // The album has moved on from the rooms to the things by itself.
        await Wait.Until(static () => FindOne() != null, Game.Running);
        var waiting = CollectionsDataManager.GetTokensNotificationCount();
        // The reward is looked up anew for each tap, because one that has been collected is no
        // longer among the uncollected. There is no pause between the taps.
        for (var taps = 0; taps < 3; taps++)
            await player.Tap(Player.PlaceOf(FindOne()!.Object));
        Expect(CollectionsDataManager.GetTokensNotificationCount() == waiting - 3, "every tap pays, however fast");

        // Goes from the album's button with a notification to the one inside it. If that is not a
        // TokensTabButton the result is null, and the wait above goes on.
        static Transform? FindOne() => (Album.GetButtonWithNotification(false)!.GetButtonWithNotification(false) as TokensTabButton)?.GetUncollectedReward(true);
    }

    protected override void ShowCameras() { }

    protected override void Build()
    {
        new SceneObject(nameof(AlbumTester)).Add<AlbumTester>();
        AddButton("Album", new(0, 0, -5), static () => BasePopup.Open<CollectionsPopup>());
    }
}

public sealed class AlbumTester : ShortStart
{
    protected override void Begin()
    {
        PlayerDataManager.Set(0, Currency.Gems, CurrencyBarUpdateType.ApplyInstantly);
        HouseDataManager.UnlockRoom(Room.LivingRoom);
        // Takes the first pieces of a room, up to the count, and buys them in the given tier,
        // which is counted from 1 here and from 0 in the call. The hall gets up to nine pieces in
        // tiers 1 and 2 but only two in tier 3.
        foreach (var (room, tier, count) in new[] { (Room.Hall, 1, 9), (Room.Hall, 2, 9), (Room.Hall, 3, 2), (Room.LivingRoom, 1, 3), (Room.LivingRoom, 3, 1) })
            foreach (var piece in HouseStorage.GetRenovationTaskIds(room).Take(count))
                HouseDataManager.PurchaseRoomFurniture(room, piece, tier - 1, default);
        // Unlocks levels from 1 up to a varying height: the amount taken off runs 0, 3, 1, 4, 2
        // and repeats. The second chain, with a top level of 8, gets levels 1 to 5. At least level
        // 1 is unlocked, and a chain without an entry is passed over.
        foreach (var (index, chain) in TokensConfig.Chains.Where(static chain => chain.CollectionType != TokenCollectionType.None).Index())
            GameService.MainGameContainer.MergeDataManager.UnlockedTokens.GetValueOrDefault(chain.Type)?.UnionWith(Enumerable.Range(1, Math.Max(1, chain.MaxLevel - index * 3 % 5)));
        // Follows the loop above, since it has to find the unlocked tokens already in place.
        CollectionsDataManager.MigrateUnlockedTokens();
        TransitionManager.OpenPage<EmptyPage>();
    }
}
