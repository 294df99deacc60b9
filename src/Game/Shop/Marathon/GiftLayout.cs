namespace Lumora.Shop;

/// <summary>Stacks the cards of the gift marathon downwards from its origin, and returns them to their pool.</summary>
public sealed class GiftLayout : Component
{
    private const float MoveTime = 0.3f;

    [Stored] private float _space;
    [Stored] private Transform _container = null!;

    private readonly List<GiftMarathonItem> _elements = [];
    private GiftMarathonItem? _leaving;

    public IReadOnlyList<GiftMarathonItem> Elements => _elements;

    public void Add(GiftMarathonItem element, float delay)
    {
        _container.Take(element);
        _elements.Add(element);
        element.SetLocalPositionY(PlaceOf(_elements.Count - 1));
        element.Show(delay);
    }

    /// <summary>Lets a card shrink away while the others move up. The task is cancelled if the cards are cleared meanwhile.</summary>
    public Task Remove(GiftMarathonItem element)
    {
        _elements.Remove(_leaving = element);
        element.Hide().OnCompleted(ReleaseLeaving);
        var moves = new Sequence();
        foreach (var (i, card) in _elements.Index())
            moves.Join(Tween.Float(() => card.LocalPosition.Y, y => card.SetLocalPositionY(y), PlaceOf(i), MoveTime));
        return moves.EndWith(_elements[0]).Completed(Alive);
    }

    public void Clear()
    {
        ReleaseLeaving();
        _elements.ForEach(ShopPool.Release);
        _elements.Clear();
    }

    private float PlaceOf(int index) => -_elements.Take(index).Sum(card => card.Height + _space);

    private void ReleaseLeaving()
    {
        ShopPool.Release(_leaving);
        _leaving = null;
    }
}
