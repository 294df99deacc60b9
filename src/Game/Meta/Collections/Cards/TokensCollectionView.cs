using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>The album's card for a chain of tokens, five in a row. The player can tap one newly found token after another, without waiting for the
/// animations.</summary>
public sealed class TokensCollectionView : BaseCollectionView, Velmoran.ObjectPool.IReleasable
{
    public const float RowHeight = 2.07f;
    private const int ItemsInRow = 5;
    private const float ItemsSpace = 2.53f;
    /// <summary>The height of the card's paper with one row of tokens, in units of the world.</summary>
    private const float DefaultSizeY = 5.37f;
    /// <summary>The height of the whole card with one row of tokens, in units of the world.</summary>
    private const float DefaultHeight = 5.73f;

    [Stored] private Transform _itemsContainer = null!, _upperContainer = null!, _lowerContainer = null!;
    [Stored] private Image _background = null!;
    /// <summary>The picture that fills the free left end of a short last row.</summary>
    [Stored] private Image _leftKeepsake = null!;
    /// <summary>The picture that fills the free right end of a short last row.</summary>
    [Stored] private Image _rightKeepsake = null!;
    [Stored] private Sprite[] _keepsakes = [];

    private readonly List<TokensCollectionItem> _list = [];
    private TokenType _type;
    private int _taps;

    /// <summary>Raised when the player has collected rewards for newly found tokens on a card, and the card's bar shows them.</summary>
    public static event Action? RewardCollected;

    /// <summary>The tokens on the card, by level.</summary>
    public IReadOnlyList<TokensCollectionItem> List => _list;
    public int CollectedItemsCount => _list.Count(static item => item.IsRewardCollected);

    public static float HeightFor(int count) => DefaultHeight + ExtraHeight(count);

    /// <summary>The place of a token, measured from the middle of the card. A last row that is not full is centred.</summary>
    public static Vector2 PlaceOf(int index, int count)
    {
        var (row, column) = Math.DivRem(index, ItemsInRow);
        var inRow = Math.Min(ItemsInRow, count - row * ItemsInRow);
        return new((column - (inRow - 1) / 2f) * ItemsSpace, ExtraHeight(count) / 2 - row * RowHeight);
    }

    public void Init(TokenCollectionType collectionType, TokenType type)
    {
        _type = type;
        SetTitle(TokenHelper.CategoryName(type), TokensConfig.GetTypes(collectionType).IndexOf(type));
        var count = TokensConfig.GetMaxLevel(type);
        for (var level = 1; level <= count; level++)
            AddItem(level, count);
        Resize(count);
        ShowKeepsakes(count);
        ProgressBar.Init(CollectedItemsCount, count, CollectionsConfig.GetReward(collectionType),
            CollectionsDataManager.IsTokenCollectionRewardCollected(type), GamePlacement.CollectionCategoryReward);
    }

    public void OnReleased()
    {
        foreach (var item in _list)
        {
            item.Clicked -= OnCollectionItemClicked;
            UIPool.Release(item);
        }
        _list.Clear();
    }

    protected override void OnWake() => ProgressBar.RewardCollected += () => CollectionsDataManager.OnTokenCollectionRewardCollected(_type);

    private static float ExtraHeight(int count) => Math.Max((count - 1) / ItemsInRow, 0) * RowHeight;

    private void AddItem(int level, int count)
    {
        var item = UIPool.Get<TokensCollectionItem>(nameof(TokensCollectionItem))!;
        item.Object.SetupToParent(_itemsContainer.Object);
        item.Transform.SetLocalPositionXY(PlaceOf(level - 1, count));
        item.Init(_type, level, showArrow: level % ItemsInRow != 0 && level < count).Forget();
        item.Clicked += OnCollectionItemClicked;
        _list.Add(item);
    }

    private void Resize(int count)
    {
        var extra = ExtraHeight(count);
        _upperContainer.SetLocalPositionY(extra / 2);
        _lowerContainer.SetLocalPositionY(-extra / 2);
        _background.Size = _background.Size with { Y = DefaultSizeY + extra };
        Size = Size with { Y = DefaultHeight + extra };
    }

    private void ShowKeepsakes(int count)
    {
        var isShort = count > ItemsInRow && count % ItemsInRow is > 0 and <= 3;
        foreach (var (side, image) in new[] { _leftKeepsake, _rightKeepsake }.Index())
        {
            image.Object.SetActive(isShort);
            image.Sprite = _keepsakes[((int)_type / 3 + side * (1 + (int)_type % 3)) % _keepsakes.Length];
            image.SetNativeSize();
            image.SetLocalPositionXY((side * 2 - 1) * ItemsSpace * 2, -ExtraHeight(count) / 2);
        }
    }

    private void OnCollectionItemClicked(TokensCollectionItem item) => Collect(item).Forget();

    private async Task Collect(TokensCollectionItem item)
    {
        // The energy, the record of the find and, with the last one, the chain's reward are saved together or not at all.
        DataFolder.WriteBehind();
        var tap = ++_taps;
        item.PlayRewardAnimation();
        CollectionsDataManager.OnTokenRewardCollected(item.Type, item.Level);
        await ProgressBar.UpdateValue(CollectedItemsCount);
        // While the player taps on, only the newest tap reports.
        if (tap == _taps)
            RewardCollected.Raise();
    }
}
