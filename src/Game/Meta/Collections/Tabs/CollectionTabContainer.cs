namespace Lumora.Meta;

/// <summary>The page of a tab: a list of places, each of which makes its card when it is seen.</summary>
public sealed class CollectionTabContainer : Element, Velmoran.ObjectPool.IReleasable
{
    private const float LongestScroll = 2.5f;
    /// <summary>The lowest height on the screen at which the search for a reward can begin, from 0 to 1.</summary>
    private const float LowestStart = 0.1f;
    /// <summary>The greatest height on the screen at which the search for a reward can begin, from 0 to 1.</summary>
    private const float HighestStart = 0.56f;

    [Stored] private AlbumListView _list = null!;
    [Stored] private FadeGroup _fadeGroup = null!;

    public FadeGroup FadeGroup => _fadeGroup;
    public IEnumerable<TokensCollectionViewPlaceholder> TokensPlaceholders => _list.Items.OfType<TokensCollectionViewPlaceholder>();
    public IEnumerable<RoomCollectionViewPlaceholder> RoomsPlaceholders => _list.Items.OfType<RoomCollectionViewPlaceholder>();

    public T AddElement<T>() where T : BaseCollectionViewPlaceholder
    {
        var place = UIPool.Get<T>(typeof(T).Name)!;
        _list.Add(place);
        return place;
    }

    public void RecalculateListItemsPositions() => _list.RecalculatePositions();

    /// <summary>The first matching place, searched from the middle of the screen downwards and then from the top of the list.</summary>
    public T? GetNearestPlaceholder<T>(Predicate<T> predicate) where T : BaseCollectionViewPlaceholder
    {
        var start = Math.Max(0, _list.GetNearestItemIndex(LowestStart, HighestStart));
        return _list.Items.Skip(start).Concat(_list.Items.Take(start)).OfType<T>().FirstOrDefault(place => predicate(place));
    }

    public int IndexOf(BaseCollectionViewPlaceholder place) => _list.Items.IndexOf(place);

    public Task ScrollToReward(int index, bool withAnimation, Action? onComplete = null)
    {
        if (withAnimation)
            return _list.DoCalculatedShow(index, ListView.AnchorPosition.StartListArea, LongestScroll, Eases.InOutQuint, onComplete);
        _list.Show(index, ListView.AnchorPosition.StartListArea);
        onComplete?.Invoke();
        return Task.CompletedTask;
    }

    /// <summary>Whether a token lies wholly in the visible part of the page. It does not matter whether the album is on screen already.</summary>
    /// <param name="y">The height of the token's middle above the middle of its place.</param>
    public bool IsInView(BaseCollectionViewPlaceholder place, float y, float height) =>
        MathF.Abs(_list.Container.LocalPosition.Y + place.LocalPosition.Y + y) <= (_list.BoxCollider!.Size.Y - height) / 2;

    public void Clear() => _list.Clear();

    public void OnReleased() => Clear();
}

/// <summary>The list of an album's page. Its places come from the <see cref="UIPool"/> and return there.</summary>
public sealed class AlbumListView : ScrollableListView
{
    protected override void Release(ListElement element) => UIPool.Release(element);
}
