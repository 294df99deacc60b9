using Lumora.Tutorials;

namespace Lumora.Merge;

/// <summary>One cell of the board, which is empty or has one token on it.</summary>
public sealed class Cell : Component, Velmoran.ObjectPool.IReleasable
{
    [Stored] private DropElement _dropElement = null!;

    public int I { get; private set; }
    public int J { get; private set; }
    public TokenWrapper? TokenWrapper { get; private set; }
    public bool IsEmpty => TokenWrapper == null;

    public bool IsDropEnabled
    {
        get => _dropElement.BoxCollider!.Enabled;
        set => _dropElement.BoxCollider!.Enabled = value;
    }

    public void Init(int i, int j)
    {
        (I, J) = (i, j);
        Name = $"Cell [{i},{j}]";
    }

    public void SetSize(float size) => _dropElement.BoxCollider!.Size = new(size);

    /// <summary>Takes a new token and places it in the middle of the cell at once.</summary>
    public void SetupToken(TokenWrapper token)
    {
        TokenWrapper = token;
        token.SetupToParent(this);
        token.LocalPosition = new(0, 0, Merge.TokenWrapper.RestingZ);
    }

    /// <summary>Takes a token from another cell. The token glides over.</summary>
    public void PlaceToken(TokenWrapper token)
    {
        Set(token);
        token.Place(I, J);
    }

    /// <summary>Takes a token without moving it on screen.</summary>
    public void Set(TokenWrapper token)
    {
        TokenWrapper = token;
        token.Object.SetParent(Object);
        // A token that leaves a cell which a lesson has highlighted would vanish together with the highlight.
        if (token.Object.Layer != Object.Layer && !TutorialHighLight.IsHighlighted(token.Object))
            token.Object.SetLayer(Object.Layer, withChildren: true);
    }

    /// <summary>Empties the cell after its token has moved elsewhere.</summary>
    public void TokenReplaced() => TokenWrapper = null;

    public void RemoveWrapper(bool release)
    {
        var removed = TokenWrapper;
        TokenWrapper = null;
        if (release)
            MergePool.Release(removed);
    }

    public void OnSetupOnGrid()
    {
        if (TokenWrapper != null)
            TokenWrapper.OnSetupOnGrid();
    }

    /// <summary>
    /// Returns the cell's place when the board is sorted: plain tokens come first, by chain and falling level, then empty cells, then all other
    /// tokens.
    /// </summary>
    public long GetSortingOrder()
    {
        if (TokenWrapper?.TokenData is not { } token)
            return 30000;
        return (int)token.Type * 100L + token.Modifier switch
        {
            null => (TokenHelper.IsParent(token.Type) ? 20000 : 10000) - token.Level,
            BubbleTokenModifier => 40000 - token.Level,
            IBoosterModifier => 50000 - token.Level,
            ConsumableTokenModifier => 60000 + token.Level,
            ObstacleWasteTokenModifier => 70000 + token.Level,
            ObstacleTokenModifier => 80000 + token.Level,
            PickTokenBoxModifier => 90000 + token.Level,
            LootBoxTokenModifier => 100000 + token.Level,
            DisposableParentTokenModifier => 110000 + token.Level,
            _ => (TokenHelper.IsParent((token.Type, token.Level)) ? 120000 : 30000) + token.Level,
        };
    }

    public void OnReleased()
    {
        RemoveWrapper(true);
        IsDropEnabled = true;
    }

    protected override void OnWake() => _dropElement.Cell = this;
}
