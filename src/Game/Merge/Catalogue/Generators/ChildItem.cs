namespace Lumora.Merge;

/// <summary>One weighted entry in the list of what a token gives.</summary>
public abstract class BaseChildItem
{
    [Stored] private InitialTokenState _state;
    [Stored] private int _weight = 1;

    /// <summary>How the token starts when it comes out of a loot box.</summary>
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

/// <summary>Inside a <see cref="ChildListItem"/> it has another weight while an order wants it.</summary>
public sealed class ModifiedChildItem : ChildItem
{
    [Stored] private int _modifiedWeight = 1;

    public int ModifiedWeight => _modifiedWeight;
}

/// <summary>A list within the list, which leans towards what the open orders need.</summary>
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
