using Lumora.Merge;

namespace Lumora.Meta;

public sealed class TokensCollectionViewPlaceholder : BaseCollectionViewPlaceholder
{
    private TokenCollectionType _collectionType;

    public TokenType TokenType { get; private set; }

    /// <summary>The discovered levels of the chain whose reward is still to be taken.</summary>
    public IEnumerable<int> UncollectedLevels => Enumerable.Range(1, TokensConfig.GetMaxLevel(TokenType)).Where(level => CollectionsDataManager.IsTokenRewardReady(TokenType, level));

    public void Init(TokenCollectionType collectionType, TokenType tokenType)
    {
        (_collectionType, TokenType) = (collectionType, tokenType);
        Size = Size with { Y = TokensCollectionView.HeightFor(TokensConfig.GetMaxLevel(TokenType)) };
        LoadIfVisible();
    }

    public bool IsInView(int level, CollectionTabContainer container) =>
        container.IsInView(this, TokensCollectionView.PlaceOf(level - 1, TokensConfig.GetMaxLevel(TokenType)).Y, TokensCollectionView.RowHeight);

    /// <summary>The first token on the card whose reward is still to be taken, or null if there is none or the card is not loaded.</summary>
    /// <param name="visibleIn">If given, only finds in the visible part of this page count.</param>
    public Transform? GetUncollectedReward(CollectionTabContainer? visibleIn = null) => (View as TokensCollectionView)?.List
        .FirstOrDefault(item => item is { TokenWasSpawned: true, IsRewardCollected: false } && (visibleIn == null || IsInView(item.Level, visibleIn)))?.Transform;

    protected override BaseCollectionView Load()
    {
        var view = Take<TokensCollectionView>();
        view.Init(_collectionType, TokenType);
        return view;
    }
}
