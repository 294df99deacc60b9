namespace Lumora.Events;

/// <summary>The frame of an event's popup. What it shows comes with the event, anew for each opening.</summary>
public abstract class EventPopup<TContent> : Popup where TContent : Component
{
    /// <summary>The popup's own; the content's joins it while it is open.</summary>
    [Stored] private AnimationsSet _animations = null!;

    private TContent? _content;

    /// <summary>None before the popup has been created.</summary>
    public override BaseButton? BackButton => (_content as BaseEventBackButtonContent)?.BackButton;
    protected TContent Content => _content!;

    /// <summary>Without a button for it there is another way out.</summary>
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
