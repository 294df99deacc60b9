namespace Lumora.Merge;

/// <summary>Shows what a generator produces, with the common tokens above the rare ones. The block extends downwards from its origin.</summary>
public sealed class ParentGeneratesBlock : Component, Velmoran.ObjectPool.IReleasable
{
    private const int LowestRareLevel = 3;

    [Stored] private Image _backgroundImage = null!;
    [Stored] private Transform _container = null!;
    /// <summary>The space below each circle of products, in units of the world.</summary>
    [Stored] private float _space;
    /// <summary>The margin above the first circle of products and below the last one, in units of the world.</summary>
    [Stored] private float _indent;

    private readonly List<RarityCircle> _circles = [];

    public float Height => _backgroundImage.Size.Y;

    /// <inheritdoc cref="RarityCircle.Init"/>
    public Task Init(IProducerConfig config, IEnumerable<BaseTokenData> tokens, Action<TokenInfoMessageBoxItem.InfoItemParam> click)
    {
        var shows = new List<Task>();
        var taken = 0f;
        foreach (var ofRarity in tokens.GroupBy(static token => token.Level < LowestRareLevel ? TokenRarityType.Common : TokenRarityType.Rare).OrderBy(static group => group.Key))
        {
            var circle = MergePool.Get<RarityCircle>("TokenRarityCircle")!;
            _circles.Add(circle);
            circle.Object.SetupToParent(_container.Object);
            shows.Add(circle.Init(config, ofRarity.Key, ofRarity, click));
            circle.SetLocalPositionY(-taken - circle.Height / 2);
            taken += circle.Height + _space;
        }
        _backgroundImage.Size = _backgroundImage.Size with { Y = 2 * _indent + taken };
        _backgroundImage.Transform.SetLocalPositionY(-Height / 2);
        return Task.WhenAll(shows);
    }

    public void OnReleased()
    {
        _circles.ForEach(MergePool.Release);
        _circles.Clear();
    }
}
