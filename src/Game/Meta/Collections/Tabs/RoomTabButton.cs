using Lumora.House;

namespace Lumora.Meta;

/// <summary>
/// All rooms in one style. Those that are full are paid one after the other, while the list goes from one to the next. A
/// touch ends that; what is left stays due, and a tap on its card takes it.
/// </summary>
public sealed class RoomTabButton : TabButton
{
    [Stored] private Sprite[] _papers = [];

    private int _tier;
    private bool _isWalking;

    public override int NotificationValue => CollectionsDataManager.GetNotificationCount(_tier);

    protected override Sprite UnselectedSprite => _papers[_tier - 1];

    public void Init(int tier, string iconKey, bool isSelected, CollectionTabContainer tabContainer, bool withAnimation)
    {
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
        RoomCollectionView.RewardCollected -= OnRewardCollected;
        EndWalk();
        base.OnReleased();
    }

    protected override void FillContainer()
    {
        EndWalk();
        foreach (var config in RoomManager.RoomConfigs.Where(static config => CollectionsConfig.RoomCategoriesRewards.Any(entry => entry.Room == config.Room)))
            TabContainer.AddElement<RoomCollectionViewPlaceholder>().Init(config.Room, _tier);
    }

    protected override Task ScrollToReward(bool withAnimation)
    {
        if (!IsSelected)
            return Task.CompletedTask;
        if (TabContainer.RoomsPlaceholders.FirstOrDefault(static place => CollectionsDataManager.IsRoomRewardReady(place.Room, place.Tier)) is not { } next)
        {
            EndWalk();
            RaiseAllRewardsCollected();
            return Task.CompletedTask;
        }
        if (!_isWalking)
        {
            _isWalking = true;
            InputManager.InputDetected += OnInput;
        }
        return TabContainer.ScrollToReward(TabContainer.IndexOf(next), withAnimation, () => next.OnScrollCompleted().Forget());
    }

    private void OnRewardCollected()
    {
        if (IsSelected && (_isWalking || NotificationValue == 0))
            ScrollToReward(withAnimation: true).Forget();
    }

    private void OnInput(RawInputData input)
    {
        if (input.Point.HasPointState(TouchState.Down))
            EndWalk();
    }

    private void EndWalk()
    {
        _isWalking = false;
        InputManager.InputDetected -= OnInput;
    }
}
