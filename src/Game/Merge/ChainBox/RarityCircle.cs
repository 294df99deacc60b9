using Lumora.Localization;
using static Lumora.Merge.TokenInfoMessageBoxItem;

namespace Lumora.Merge;

public enum TokenRarityType { Common = 0, Rare = 1 }

/// <summary>
/// Shows a generator's products of one rarity: first those of its present level, then those that the next level adds, then those that the player has
/// never seen.
/// </summary>
public sealed class RarityCircle : ListElement, Velmoran.ObjectPool.IReleasable
{
    public sealed class ColorParams
    {
        public Color PlateColor, TextColor;
    }

    private const float PlateMargin = 0.4f;

    [Stored] private Image _rarityLabelPlate = null!;
    [Stored] private Text _rarityLabel = null!;
    [Stored] private GridLayout _tokensLayout = null!;
    [Stored] private SerializedDictionary<TokenRarityType, ColorParams> _colorParams = [];

    /// <summary>Shows the products. The size is set when the call returns, and the pictures are there when the task ends.</summary>
    /// <param name="click">Called when the player taps a product that they have seen.</param>
    public Task Init(IProducerConfig config, TokenRarityType rarity, IEnumerable<BaseTokenData> tokens, Action<InfoItemParam> click)
    {
        _rarityLabel.Value = TextLocalization.GetTranslations(rarity == TokenRarityType.Rare ? "Common/Rare" : "Common/Common").ToUpperInvariant();
        (_rarityLabelPlate.Color, _rarityLabel.Color) = (_colorParams[rarity].PlateColor, _colorParams[rarity].TextColor);
        _rarityLabelPlate.Size = _rarityLabelPlate.Size with { X = _rarityLabel.TextSize.X + PlateMargin };

        var shows = new List<Task>();
        foreach (var param in tokens.Select(token => ParamOf(token, config)).OrderBy(static param => (param.NeedQuestion, param.NeedInfo)))
        {
            var cell = MergePool.Get<TokenInfoMessageBoxItem>(PoolKey)!;
            _tokensLayout.Add(cell);
            if (param.LoadIcon)
                cell.Click += click;
            shows.Add(cell.Show(param, 1));
        }
        Size = _tokensLayout.Size;
        _rarityLabelPlate.Transform.SetLocalPositionY(-Height / 2);
        return Task.WhenAll(shows);
    }

    public void OnReleased() => _tokensLayout.Clear(MergePool.Release);

    private static InfoItemParam ParamOf(BaseTokenData token, IProducerConfig config)
    {
        var isSeen = GameService.CurrentGameContainer.MergeDataManager.IsTokenViewed(token.Type, token.Level);
        var comesLater = isSeen && !config.ChildItems.Any(child => child.Item.Equals(token));
        return new() { TokenType = token.Type, Level = token.Level, LoadIcon = isSeen, NeedQuestion = !isSeen, GrayIcon = comesLater, NeedInfo = comesLater };
    }
}
