namespace Lumora.Events;

/// <summary>One level in the butterfly event's list of rewards, with its flower.</summary>
public abstract class TrophyRoadListElement : ListElement, IRecyclable
{
    [Stored] private TrophyRoadFlower _flower = null!;
    [Stored] private BaseUiAnimation _animation = null!;

    public BaseUiAnimation Animation => _animation;
    /// <summary>The number of the level that is shown, from 0.</summary>
    public int Level { get; private set; }

    /// <param name="animated">Whether to animate the second reward, which is paid when the ticket has just been bought.</param>
    public void SetData(int level, bool animated)
    {
        Level = level;
        _flower.Show(level);
        OnDataSet(MergeCatchEventManager.CurrentConfig!.GetTrophyRoadLevelConfig(level)!);
        if (MergeCatchEventDataManager.IsTrophyRoadRewardCollected(level))
            OnCollectedViewSet(animated);
        else
            OnAvailableViewSet();
    }

    protected abstract void OnDataSet(MergeCatchEventConfig.TrophyRoadLevelConfig config);
    protected abstract void OnAvailableViewSet();
    protected abstract void OnCollectedViewSet(bool animated);
}

/// <summary>One level in the list of rewards, for an event that does not sell a golden ticket.</summary>
public sealed class TrophyRoadListElementOneBlock : TrophyRoadListElement
{
    [Stored] private TrophyRoadListElementRewardBlock _rewardBlock = null!;

    protected override void OnDataSet(MergeCatchEventConfig.TrophyRoadLevelConfig config) => _rewardBlock.Init(config.FreeReward);
    protected override void OnAvailableViewSet() => _rewardBlock.SetAvailableView();
    protected override void OnCollectedViewSet(bool animated) => _rewardBlock.SetCollectedView(animated: false);
}

public sealed class TrophyRoadListElementTwoBlocks : TrophyRoadListElement
{
    [Stored] private TrophyRoadListElementRewardBlock _freeBlock = null!, _paidBlock = null!;

    protected override void OnDataSet(MergeCatchEventConfig.TrophyRoadLevelConfig config)
    {
        _freeBlock.Init(config.FreeReward);
        _paidBlock.Init(config.PaidReward);
        _paidBlock.LockImage!.Object.SetActive(!MergeCatchEventManager.HasGoldenTicket);
    }

    protected override void OnAvailableViewSet()
    {
        _freeBlock.SetAvailableView();
        _paidBlock.SetAvailableView();
    }

    protected override void OnCollectedViewSet(bool animated)
    {
        _freeBlock.SetCollectedView(animated: false);
        if (MergeCatchEventManager.HasGoldenTicket)
            _paidBlock.SetCollectedView(animated);
        else
            _paidBlock.SetAvailableView();
    }
}
