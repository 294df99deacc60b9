using Lumora.Data;
using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>The base of all generators' settings, with their products and the weights by which these are drawn.</summary>
public abstract class GeneratorConfig : SellableTokenConfig, IParentConfig
{
    [Stored] private ChildItem[] _childItems = [];

    public ChildItem[] ChildItems => _childItems;
    public override bool CanBeSold => ConstantsConfig.IsLinearFlow;

    public BaseTokenData? GetRandom() => _childItems.Draw(static child => child.Weight)?.Item;
    public int GetWeight(TokenType type, int level) => Array.Find(_childItems, child => child.Item.Is(type, level))?.Weight ?? 0;

    /// <summary>The heading above the products in the generator's tooltip.</summary>
    public override string ToolTip() => Texts.MessageBox.TokenInfo.Generates;
}

/// <summary>The base of generators that produce when they are tapped.</summary>
public abstract class BaseParentTokenConfig : GeneratorConfig;
