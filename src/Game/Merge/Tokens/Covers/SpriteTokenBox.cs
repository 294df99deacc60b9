namespace Lumora.Merge;

/// <summary>A box that is drawn by one of several pictures.</summary>
public sealed class SpriteTokenBox : BaseTokenBox
{
    [Stored] private Image _image = null!;
    [Stored] private Sprite[] _sprites = [];
    /// <summary>The animation of the box appearing and opening. Without one, it appears and disappears at once.</summary>
    [Stored] private BaseUiAnimation? _animation;
    [Stored] private Transform _container = null!;
    /// <summary>
    /// The container whose depth makes boxes that are larger than their cell overlap their neighbours in a fixed order. Null for smaller boxes.
    /// </summary>
    [Stored] private Transform? _containerZ;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        base.Init(tokenData, gameController);
        _container.Object.SetActive(true);
        _animation?.Show();
        _image.Sprite = _sprites[Variant % _sprites.Length];
        _containerZ?.SetLocalPositionZ((I + J) * -0.0001f);
    }

    protected override async Task PlayOpening()
    {
        if (_animation != null)
            await _animation.DoHide(0).WaitAsync(Alive);
        _container.Object.SetActive(false);
    }
}
