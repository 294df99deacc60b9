namespace Lumora.Merge;

/// <summary>A plain token, which does nothing but merge.</summary>
public sealed class TokenConfig : SellableTokenConfig
{
    [Stored] private bool _canBeSold;
    [Stored] private int _onMergeDropAmount;
    [Stored] private TokenType _onMergeDropType;
    [Stored] private int _onMergeDropLevel;
    [Stored] private BaseTokenData? _parent;
    [Stored] private WebRemoveParams? _webRemoveParams;
    [Stored] private bool _bubbleAdsRemove;
    [Stored] private float _smartBubbleChance;
    [Stored] private int _storePrice;
    [Stored] private bool _isCreatableByRecycler;

    public override bool CanBeSold => _canBeSold;
    public override BaseTokenData? Parent => _parent;
    public override bool BubbleAdsRemove => _bubbleAdsRemove;
    public override float SmartBubbleChance => _smartBubbleChance;
    public override int StorePrice => _storePrice;

    /// <summary>How many extra tokens appear when a merge makes this one.</summary>
    public int OnMergeDropAmount => _onMergeDropAmount;
    public TokenType OnMergeDropType => _onMergeDropType;
    public int OnMergeDropLevel => _onMergeDropLevel;
    public WebRemoveParams? WebRemovingParams => _webRemoveParams;
    public bool IsCreatableByRecycler => _isCreatableByRecycler;

    /// <summary>How the token can be freed from a web without a merge.</summary>
    public sealed class WebRemoveParams
    {
        /// <summary>The price in gems for removing the web.</summary>
        public int Cost;
        public bool AdsUnlock;
        public bool IsRemovable;
    }
}
