namespace Lumora.Events;

/// <summary>Base class of an event's popups. Their content belongs to the event and is loaded anew for each opening.</summary>
public abstract class EventPopup<TContent> : Popup where TContent : Component
{
    /// <summary>The popup's own animations. Those of its content are added while the popup is open.</summary>
    [Stored] private AnimationsSet _animations = null!;

    private TContent? _content;

    /// <summary>The back button in the popup's content. Null before the popup has been created, and if the content has no such button.</summary>
    public override BaseButton? BackButton => (_content as BaseEventBackButtonContent)?.BackButton;
    protected TContent Content => _content!;

    /// <summary>Closes the popup if it has a back button. Without one, the player leaves it in another way.</summary>
    public override void BackPressed()
    {
        if (BackButton != null)
            Close(Type);
    }

    protected abstract Task<TContent> Load();
    protected abstract BaseUiAnimation GetAnimation(TContent content);

    protected override async Task OnCreateAsync()
    {
        await base.OnCreateAsync();
        _content = await Load();
        _content.Object.SetLayer(Object.Layer, withChildren: true);
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _animations.Add(GetAnimation(Content));
        if (Content is BaseEventBackButtonContent content)
            content.BackClick += BackPressed;
        OnContentOpenStart(viewParam);
        _animations.Hide();
    }

    protected abstract void OnContentOpenStart(ViewParam? viewParam);

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        _animations.Clear();
        Content.Object.Destroy();
        _content = null;
    }
}
