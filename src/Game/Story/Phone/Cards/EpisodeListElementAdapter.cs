namespace Lumora.Story;

/// <summary>The place of a story's card in its list. Only while it is in view does it take the card's content from the pool.</summary>
public sealed class EpisodeListElementAdapter : ListElement, Velmoran.UI.IReleasable
{
    /// <summary>The card's background, through which this object learns whether it is in view.</summary>
    [Stored] private Image _image = null!;
    [Stored] private BaseButton _button = null!;

    private EpisodeConfig _config = null!;
    private bool _isNext, _isNotEnoughFollowers;
    private Vector2 _initialSize;

    public event Action<EpisodeListElementAdapter>? Click;
    public event Action? LoadedOnce;

    /// <summary>What the card shows. Null while it is out of view.</summary>
    public EpisodeListElement? Element { get; private set; }

    public bool IsSelected
    {
        get;
        set
        {
            field = value;
            Element?.DoHighlight(value, withAnimation: true);
            Size = _image.Size = BoxCollider!.Size = _initialSize * (value ? EpisodeListElement.SelectedScale : 1);
        }
    }

    /// <param name="isNotEnoughFollowers">Whether the card only shows the level that the story asks for.</param>
    public void Init(EpisodeConfig episode, bool isNext, bool isNotEnoughFollowers) =>
        (_config, _isNext, _isNotEnoughFollowers) = (episode, isNext, isNotEnoughFollowers);

    public void SwitchShine(bool on) => Element?.SwitchShine(on, withBounce: true);

    public void OnReleased()
    {
        ReleaseItem();
        IsSelected = false;
        (Click, LoadedOnce) = (null, null);
    }

    protected override void OnWake()
    {
        _initialSize = _image.Size;
        _button.Click += () => Click.Raise(this);
    }

    protected override void OnBecameVisible()
    {
        if (Element != null)
            return;
        Element = MessengerPool.GetInto<EpisodeListElement>(nameof(EpisodeListElement), Transform);
        Element.Init(_config, _isNext, _isNotEnoughFollowers);
        Element.DoHighlight(IsSelected, withAnimation: false);
        Element.SwitchShine(this == PhoneListItem.StaticSelectedItem, withBounce: false);
        var loaded = LoadedOnce;
        LoadedOnce = null;
        loaded.Raise();
    }

    // The card is kept behind a popup, where the page is only a blurred picture and has to come back as it was.
    protected override void OnBecameInvisible()
    {
        if (BasePopup.IsStackEmpty && !Game.Running.IsCancellationRequested)
            ReleaseItem();
    }

    private void ReleaseItem()
    {
        var element = Element;
        Element = null;
        MessengerPool.Release(element);
    }
}
