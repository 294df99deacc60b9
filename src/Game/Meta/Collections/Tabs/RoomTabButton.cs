/*
 * Fills the page with the rewarded rooms in one tier and leads the player through the rewards that
 * are ready. Selecting the tab scrolls to the first such room, and its place is told when the
 * scroll ends. Each collected reward starts the next scroll, until none is ready and the tab
 * reports that.
 */
using Lumora.House;

namespace Lumora.Meta;

/// <summary>The tab for all rooms in one style. The list scrolls from one complete room to the next, and each pays when it is reached.</summary>
public sealed class RoomTabButton : TabButton
{
    [Stored] private Sprite[] _papers = [];

    private int _tier;

    public override int NotificationValue => CollectionsDataManager.GetNotificationCount(_tier);

    protected override Sprite UnselectedSprite => _papers[_tier - 1];

    public void Init(int tier, string iconKey, bool isSelected, CollectionTabContainer tabContainer, bool withAnimation)
    {
        // Must be set before the shared Init, which already reads the tier for the badge and the
        // unselected sprite. Tiers count from 1, so tier 1 takes the first of the papers.
        _tier = tier;
        Init(iconKey, isSelected, tabContainer, withAnimation);
    }

    public override void OnReceived()
    {
        base.OnReceived();
        RoomCollectionView.RewardCollected += OnRewardCollected;
    }

    public override void OnReleased()
    {
        // The event is static, so a button left subscribed would still be called while it lies in
        // the pool.
        RoomCollectionView.RewardCollected -= OnRewardCollected;
        base.OnReleased();
    }

    protected override void FillContainer()
    {
        foreach (var config in RoomManager.RoomConfigs.Where(static config => CollectionsConfig.RoomCategoriesRewards.Any(entry => entry.Room == config.Room)))
            TabContainer.AddElement<RoomCollectionViewPlaceholder>().Init(config.Room, _tier);
    }

    protected override Task ScrollToReward(bool withAnimation)
    {
        if (!IsSelected)
            return Task.CompletedTask;
        if (TabContainer.RoomsPlaceholders.FirstOrDefault(static place => CollectionsDataManager.IsRoomRewardReady(place.Room, place.Tier)) is not { } next)
        {
            RaiseAllRewardsCollected();
            return Task.CompletedTask;
        }
        return TabContainer.ScrollToReward(TabContainer.IndexOf(next), withAnimation, () => next.OnScrollCompleted().Forget());
    }

    private void OnRewardCollected()
    {
        if (IsSelected)
            ScrollToReward(withAnimation: true).Forget();
    }
}
