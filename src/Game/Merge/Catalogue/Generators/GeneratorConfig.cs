using Lumora.Data;
using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>What all generators share: their products, drawn by weight.</summary>
public abstract class GeneratorConfig : SellableTokenConfig, IParentConfig
{
    [Stored] private ChildItem[] _childItems = [];

    public ChildItem[] ChildItems => _childItems;
    public override bool CanBeSold => ConstantsConfig.IsLinearFlow;

    public BaseTokenData? GetRandom() => _childItems.Draw(static child => child.Weight)?.Item;
    public int GetWeight(TokenType type, int level) => Array.Find(_childItems, child => child.Item.Is(type, level))?.Weight ?? 0;

    /// <summary>The heading over its products.</summary>
    public override string ToolTip() => Texts.MessageBox.TokenInfo.Generates;
}

/// <summary>A generator that gives when it is tapped.</summary>
public abstract class BaseParentTokenConfig : GeneratorConfig;
