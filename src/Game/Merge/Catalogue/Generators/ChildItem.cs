namespace Lumora.Merge;

/// <summary>One weighted entry in the list of what a token produces.</summary>
public abstract class BaseChildItem
{
    [Stored] private InitialTokenState _state;
    [Stored] private int _weight = 1;

    /// <summary>The state in which the token starts when it comes out of a loot box.</summary>
    public InitialTokenState State => _state;
    public int Weight => _weight;

    public abstract BaseTokenData? GetItem();
}

public class ChildItem : BaseChildItem
{
    [Stored] private BaseTokenData _item = new();

    public BaseTokenData Item => _item;

    public override BaseTokenData GetItem() => _item;
    public override string ToString() => _item.ToString();
}

/// <summary>An entry with a second weight, which a <see cref="ChildListItem"/> uses while an order wants the token.</summary>
public sealed class ModifiedChildItem : ChildItem
{
    [Stored] private int _modifiedWeight = 1;

    public int ModifiedWeight => _modifiedWeight;
}

/// <summary>An entry that is itself a list. Its weights favour what the open orders need.</summary>
public sealed class ChildListItem : BaseChildItem
{
    [Stored] private ModifiedChildItem[] _childItems = [];

    public ModifiedChildItem[] ChildItems => _childItems;

    public override BaseTokenData? GetItem()
    {
        var wanted = GameService.CurrentGameContainer.GetWantedTypes();
        return _childItems.Draw(child => Helps(child.Item) ? child.ModifiedWeight : child.Weight)?.Item;

        bool Helps(BaseTokenData token) => wanted.Contains(token.Type)
            || (TokensConfig.GetConfig(token.Type, token.Level) is IParentConfig generator && generator.ChildItems.Any(made => wanted.Contains(made.Item.Type)));
    }
}
