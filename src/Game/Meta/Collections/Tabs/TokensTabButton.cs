using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>The tab for the chains of one category. The list scrolls to the next chain that has rewards.</summary>
public sealed class TokensTabButton : TabButton
{
    /// <summary>The background of the unselected tab, by category.</summary>
    [Stored] private SerializedDictionary<TokenCollectionType, Sprite> _papers = [];

    private TokenCollectionType _collectionType;

    /// <summary>Raised before the list scrolls to a reward.</summary>
    public static event Action? ScrollStarted;
    /// <summary>Raised after the list has scrolled to a reward.</summary>
    public static event Action? ScrollCompleted;

    public override int NotificationValue => CollectionsDataManager.GetNotificationCount(_collectionType);

    protected override float IconSize => 0.85f;
    protected override Sprite UnselectedSprite => _papers.TryGetValue(_collectionType, out var paper) ? paper : base.UnselectedSprite;

    public void Init(TokenCollectionType collectionType, string iconKey, bool isSelected, CollectionTabContainer tabContainer, bool withAnimation)
    {
        _collectionType = collectionType;
        Init(iconKey, isSelected, tabContainer, withAnimation);
    }

    /// <summary>A newly found token whose reward is still to be taken, or null if there is none.</summary>
    /// <param name="checkVisibility">Whether only finds in the visible part of the page count.</param>
    public Transform? GetUncollectedReward(bool checkVisibility) => FindPlaceholder(checkVisibility)?.GetUncollectedReward(checkVisibility ? TabContainer : null);

    public override void OnReceived()
    {
        base.OnReceived();
        TokensCollectionView.RewardCollected += OnTokenRewardCollected;
    }

    public override void OnReleased()
    {
        TokensCollectionView.RewardCollected -= OnTokenRewardCollected;
        base.OnReleased();
    }

    protected override void FillContainer()
    {
        foreach (var type in TokensConfig.GetTypes(_collectionType))
            TabContainer.AddElement<TokensCollectionViewPlaceholder>().Init(_collectionType, type);
        // The places have their sizes only now.
        TabContainer.RecalculateListItemsPositions();
    }

    protected override async Task ScrollToReward(bool withAnimation)
    {
        if (!IsSelected)
            return;
        if (FindPlaceholder(checkVisibility: false) is not { } next)
        {
            RaiseAllRewardsCollected();
            return;
        }
        ScrollStarted.Raise();
        await TabContainer.ScrollToReward(TabContainer.IndexOf(next), withAnimation);
        ScrollCompleted.Raise();
    }

    private TokensCollectionViewPlaceholder? FindPlaceholder(bool checkVisibility) => TabContainer.GetNearestPlaceholder<TokensCollectionViewPlaceholder>(
        place => place.UncollectedLevels.Any(level => !checkVisibility || place.IsInView(level, TabContainer)));

    private void OnTokenRewardCollected()
    {
        if (IsSelected)
            ScrollToReward(withAnimation: true).Forget();
    }
}
